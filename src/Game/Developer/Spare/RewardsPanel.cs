using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Developer;

/// <summary>Rewards side by side, the special ones covered until the player taps them.</summary>
internal sealed class RewardsPanel : Panel
{
    /// <summary>Seconds until a hand points at what is still covered.</summary>
    private const float Hint = 3;

    private const int CardsInRow = 4;

    private readonly Button _sendTo;
    private readonly List<Covered> _special = [];
    private Finger? _finger;

    /// <param name="type">Whose present it is: number of a text.</param>
    public RewardsPanel(int type, IReadOnlyList<(GameEntity Thing, bool IsSpecial)> rewards) : base(Vars.read_lok($"rewards_panel_{type}"))
    {
        var cards = new Grid(Math.Clamp(rewards.Count, 1, CardsInRow)) { Gap = 12 };
        foreach (var (thing, isSpecial) in rewards)
        {
            var card = new RewardCard(thing);
            if (!isSpecial)
            {
                cards.Add(card);
                continue;
            }
            var covered = new Covered(card, Refresh);
            _special.Add(covered);
            cards.Add(covered);
        }
        int store = rewards.Any(static reward => EntityKinds.Of(reward.Thing.ID) is ItemTypeE.UNIT or ItemTypeE.SPELL)
            ? BuildingIds.Garrison
            : BuildingIds.MainStorage;
        _sendTo = new Button(EntityNames.Of(store)) { Name = "Send to", Icon = $"{store}", AlignX = Align.Center, Clicked = Close };
        Add(cards);
        Add(_sendTo);
        UiRoot.Sound?.Invoke("reward_panel_open");
        Motion.Run(this, Hint, static _ => { }, Point, name: "hint");
        Closed = () =>
        {
            if (_finger.Exists())
                _finger.Destroy();
        };
        Refresh();
    }

    private void Refresh()
    {
        _sendTo.Active = _special.TrueForAll(static card => card.IsOpen);
        if (_finger.Exists())
            _finger.Destroy();
    }

    private void Point()
    {
        if (_special.Find(static card => !card.IsOpen) is { } next)
            _finger = Finger.On(new WidgetTarget(next.Name));
    }

    /// <summary>A card that lies on its face.</summary>
    private sealed class Covered : Overlay
    {
        public Covered(RewardCard card, Action opened)
        {
            (Name, Solid) = ($"Special {card.Id}", true);
            card.Opacity = 0;
            var cover = new Overlay
            {
                AlignX = Align.Stretch,
                AlignY = Align.Stretch,
                Children = { new Box(BoxLook.Dark), new Label("?", Theme.Large with { Size = 90 }) { AlignX = Align.Center, AlignY = Align.Center } },
            };
            Add(card);
            Add(cover);
            Clicked = () =>
            {
                if (IsOpen)
                    return;
                IsOpen = true;
                cover.FadeTo(0, 0.2f, cover.Destroy);
                card.Opacity = 1;
                card.PopIn();
                AudioContorller.PlayUnlockSpecialSound();
                opened();
            };
        }

        public bool IsOpen { get; private set; }
    }
}
