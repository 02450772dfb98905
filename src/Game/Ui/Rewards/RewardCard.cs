/*
 * Builds and paints the card for one reward, which RewardShow keeps hidden until its turn. The
 * constructor settles everything: the id, the explanation, the colour and the column of picture,
 * name and amount. Depending on showsAmount, the column may end with the building that makes the
 * product or with a troop's progress bar.
 */
using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Ui;

/// <summary>One reward with its picture, name and amount.</summary>
public sealed class RewardCard : Widget
{
    private readonly SKColor _color;

    public RewardCard(GameEntity reward, bool showsAmount = true)
    {
        // Some lists write experience as 1.
        var id = reward.ID == 1 ? EntityIds.Experience : reward.ID;
        Id = id;
        // Asking also marks the explanation as known, so it is asked once and kept. Of two new
        // cards with the same kind of reward, the one built first carries the words.
        Explanation = FirstItemShow.ShowDescription(id);
        _color = Tiles.ColorOf(id);
        IsFlat = true;
        (Width, Height) = (172, 222);
        Padding = (10, 12, 10, 10);
        // -1 means no progress bar. With a bar, the icon shrinks from 112 to 102.
        int nextLevel = showsAmount ? RewardPanelLogic.GetMyNextCost(id) : -1;
        var column = new Column
        {
            Gap = 0,
            AlignY = Align.Center,
            Children =
            {
                new Icon($"{id}", nextLevel > 0 ? 102 : 112) { AlignX = Align.Center },
                new Label(NameOf(id), Theme.Bright with { Size = 18.5f }) { TextAlign = Align.Center, MaxLines = 2 },
                new Label($"+{reward.Amount.Grouped()}", Theme.Large with { Size = 28, Color = Theme.Rgb(0xFFF3B0) })
                {
                    TextAlign = Align.Center,
                    Active = showsAmount,
                },
            },
        };
        // Whoever learns to make something wants to know where.
        if (!showsAmount && RecepiesDataHelper.GetBuildingIDByProductID(id) is > 0 and var maker)
            column.Add(new Row
            {
                Gap = 3,
                Pack = Align.Center,
                Children = { new Icon($"{maker}", 40) { Margin = (0, -4) }, new Label(EntityNames.Of(maker), Theme.Bright with { Size = 14 }) },
            });
        if (nextLevel > 0)
            column.Add(new TroopProgress(reward, nextLevel));
        Add(column);
    }

    public int Id { get; }

    /// <summary>What the player should know of this kind of reward; empty when that is known.</summary>
    public string Explanation { get; }

    protected override bool IsPainted => true;

    protected override float Bleed => 20;

    protected override void Paint(SKCanvas canvas)
    {
        // Painted from the outside in, each fill covering the middle of the one before: ink
        // reaches 4 beyond the card, gold 1.5, and the coloured face starts 4 inside. That leaves
        // 2.5 of ink and 5.5 of gold showing.
        var area = SKRect.Create(Size);
        canvas.Shadow(area, 20, 14, 150, 8);
        canvas.Fill(area.Grow(4), 24, Theme.Ink);
        canvas.Fill(area.Grow(1.5f), 21, Theme.Rgb(0xFFE9A6), Theme.Rgb(0xE39A2C));
        canvas.FillRound(area.Grow(-4), 16, _color.Lighter(0.62f), _color, _color.Darker(0.72f));
        canvas.Outline(area.Grow(-6), 14, Theme.White.WithAlpha(110), 1.8f);
    }

    /// <summary>Faces have names of their own, which the player has yet to discover.</summary>
    private static string NameOf(int id) => EntityKinds.Of(id) == ItemTypeE.ICON ? Vars.read_lok("txtAvatar") : EntityNames.Of(id);
}
