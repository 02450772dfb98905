using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>A new level, with all the joy that it deserves. Any press closes it.</summary>
public sealed class LevelUpSplash : Overlay
{
    public LevelUpSplash(int level)
    {
        (AlignX, AlignY) = (Align.Stretch, Align.Stretch);
        Solid = true;
        Clicked = () => Modals.Close(this);
        var number = new Label($"{level}", Theme.Large with { Size = 92, Outline = Theme.Rgb(0x8A4A08) }) { AlignX = Align.Center, AlignY = Align.Center, Margin = (0, 22, 0, 0) };
        var star = new Overlay { AlignX = Align.Center, AlignY = Align.Center, Children = { new Icon("3003", 300), number } };
        Add(new Rays(900, Theme.Rgb(0xFFD868)) { AlignX = Align.Center, AlignY = Align.Center });
        Add(star);
        Add(new Ribbon(Vars.read_lok("txtPlayerLVL")) { AlignX = Align.Center, AlignY = Align.Center, Margin = (0, 330, 0, 0), MinWidth = 320 });
        Add(new Row
        {
            AlignX = Align.Center,
            AlignY = Align.Center,
            Margin = (0, 440, 0, 0),
            Gap = 4,
            Children = { new Icon("3004", 44), new Label($"{PlayerData.PlayerSkillPoints} {Vars.read_lok("txtTalentPoints")}", Theme.Bright with { Size = 20 }) },
        });
        UiRoot.Sound?.Invoke("UnlockSpecial");
        Motion.Run(star, 0.6f, t => (star.Zoom, star.Turn) = (t, (1 - t) * -160), ease: Eases.Back);
        var size = UiRoot.ScreenSize;
        for (var i = 0; i < 3; i++)
        {
            var at = new SKPoint(size.Width * (0.5f + (i - 1) * 0.26f), size.Height * (i == 1 ? 0.42f : 0.55f));
            Motion.Run(this, 0.25f + i * 0.35f, static _ => { }, () => Confetti.Burst(this, at, 30));
        }
    }
}
