using SkiaSharp;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Who meets whom and where: two bands that run into each other before the countdown.</summary>
public sealed class VersusBanner : Overlay
{
    private const float Shows = 2.1f, BandWidth = 430, FaceSize = 92;

    public VersusBanner(GateSign left, GateSign right, ArenaNameSetter place)
    {
        (AlignX, AlignY) = (Align.Center, Align.Center);
        Margin = (0, 0, 0, 120);
        (Width, Height) = (BandWidth * 2, 190);
        var (mine, theirs) = (new Band(left, isLeft: true), new Band(right, isLeft: false));
        var versus = new Label("VS", new TextLook(64, Theme.Gold, Theme.Shade)) { AlignX = Align.Center, AlignY = Align.Center, Zoom = 0 };
        (place.AlignX, place.AlignY) = (Align.Center, Align.Start);
        foreach (var part in new Widget[] { mine, theirs, versus, place })
            Add(part);
        GameAudio.Play("pvp_textcoming");
        place.SlideIn(0, -200, 0.4f);
        mine.SlideIn(-900, 0, 0.4f);
        theirs.SlideIn(900, 0, 0.4f);
        Motion.Run(versus, 0.3f, t => versus.Zoom = t <= 0 ? 0 : 2.2f - 1.2f * t, ease: Eases.Linear, delay: 0.4f);
        Motion.Run(this, 0.4f, _ => { }, () => GameAudio.Play("pvp_vscoming"));
        Motion.Run(this, Shows, _ => { }, () => this.FadeTo(0, 0.25f, Destroy));
    }

    private sealed class Band : Widget
    {
        private readonly SKColor _color;
        private readonly bool _isLeft;

        public Band(GateSign sign, bool isLeft)
        {
            (_isLeft, _color) = (isLeft, sign.IsOwn ? Theme.Blue : Theme.Red);
            IsFlat = true;
            (AlignX, AlignY) = (isLeft ? Align.Start : Align.End, Align.Center);
            (Width, Height) = (BandWidth, 74);
            var outer = isLeft ? Align.Start : Align.End;
            Add(new Face(sign.Face, FaceSize) { Floats = true, AlignX = outer, AlignY = Align.Center, Margin = (10, 0) });
            Add(new Label(sign.Title, Theme.Large with { Size = 25 })
            {
                Floats = true,
                AlignX = outer,
                AlignY = Align.Center,
                MaxWidth = BandWidth - FaceSize - 75,
                Margin = isLeft ? new(FaceSize + 24, 0, 0, 0) : new(0, 0, FaceSize + 24, 0),
            });
        }

        protected override bool IsPainted => true;

        protected override float Bleed => 14;

        protected override void Paint(SKCanvas canvas)
        {
            float width = Size.Width, height = Size.Height, slant = _isLeft ? 22 : -22;
            using var band = _isLeft
                ? Engine.Ui.Art.Shape((0, 0), (width, 0), (width - slant, height), (0, height))
                : Engine.Ui.Art.Shape((-slant, 0), (width, 0), (width, height), (0, height));
            using var line = Engine.Ui.Art.Pen(Theme.Shade, 7);
            using var shader = SKShader.CreateLinearGradient(default, new(0, height), [_color.Lighter(0.25f), _color.Darker(0.72f)], SKShaderTileMode.Clamp);
            using var fill = new SKPaint { Shader = shader, IsAntialias = true };
            canvas.DrawPath(band, line);
            canvas.DrawPath(band, fill);
        }
    }
}
