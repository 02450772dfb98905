using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Ui;

/// <summary>Something great has happened, with all the joy that it deserves. Any press closes it.</summary>
public sealed class Celebration : Overlay
{
    private const float Whirl = 0.6f;

    /// <param name="below">Stands under the ribbon.</param>
    /// <param name="besidePicture">The number stands at the lower corner, where the picture is worth seeing.</param>
    public Celebration(string title, string picture, int level, SKColor edge, Widget below, bool besidePicture = false)
    {
        (AlignX, AlignY) = (Align.Stretch, Align.Stretch);
        Solid = true;
        // A press that was already on its way to something else does not end it unseen.
        double unseenUntil = Time.RealNow + Whirl;
        Clicked = () =>
        {
            if (Time.RealNow > unseenUntil)
                Modals.Close(this);
        };
        var number = new Label($"{level}", Theme.Large with { Size = 92, Outline = edge })
        {
            AlignX = Align.Center,
            AlignY = Align.Center,
            Margin = besidePicture ? (190, 170, 0, 0) : (0, 22, 0, 0),
        };
        var star = new Overlay { AlignX = Align.Center, AlignY = Align.Center, Children = { new Icon(picture, 300), number } };
        below.AlignX = below.AlignY = Align.Center;
        below.Margin = (0, 512, 0, 0);
        Add(new Rays(900, Theme.Rgb(0xFFD868)) { AlignX = Align.Center, AlignY = Align.Center });
        Add(star);
        Add(new Ribbon(title) { AlignX = Align.Center, AlignY = Align.Center, Margin = (0, 330, 0, 0), MinWidth = 320 });
        Add(below);
        Add(new TapToGoOn { Margin = (0, 0, 0, 12) });
        UiRoot.Sound?.Invoke("UnlockSpecial");
        Motion.Run(star, Whirl, t => (star.Zoom, star.Turn) = (t, (1 - t) * -160), ease: Eases.Back);
        var size = UiRoot.ScreenSize;
        for (var i = 0; i < 3; i++)
        {
            var at = new SKPoint(size.Width * (0.5f + (i - 1) * 0.26f), size.Height * (i == 1 ? 0.42f : 0.55f));
            Motion.Run(this, 0.25f + i * 0.35f, static _ => { }, () => Confetti.Burst(this, at, 30));
        }
    }

    public static Celebration OfPlayerLevel(int level) => new(Vars.read_lok("txtPlayerLVL"), $"{EntityIds.Experience}", level, Theme.Rgb(0x1C4A78), new Row
    {
        Gap = 4,
        Children =
        {
            new Icon($"{EntityIds.SkillPoints}", 44),
            new Label($"{Vars.read_lok("txtTalentPoints")}: +{SkillTree.PointsALevel}", Theme.Bright with { Size = 20 }),
        },
    });
}
