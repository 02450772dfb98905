using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Who meets whom and where: two halves of an eggshell that run into each other before the countdown.</summary>
public sealed class VersusBanner : Overlay
{
    /// <summary>Each half reaches beyond the edge of the widest screen.</summary>
    private const float HalfWidth = 1000, BandHeight = 112;

    private const float Shows = 2.1f, FaceSize = 124;

    /// <summary>The crack from top to bottom, as distances from the middle.</summary>
    private static readonly (float X, float Y)[] s_crack = [(62, 0), (36, 0.15f), (48, 0.3f), (-6, 0.5f), (8, 0.66f), (-48, 0.84f), (-36, 1)];

    public VersusBanner(GateSign left, GateSign right, ArenaNameSetter place)
    {
        (AlignX, AlignY) = (Align.Center, Align.Center);
        Margin = (0, 0, 0, 120);
        MinWidth = Width = HalfWidth * 2;
        Height = BandHeight + 130;
        var (mine, theirs) = (new Half(left, isLeft: true), new Half(right, isLeft: false));
        var versus = new Label("VS", new TextLook(84, Theme.Gold, Theme.Shade)) { AlignX = Align.Center, AlignY = Align.Center, Zoom = 0 };
        (place.AlignX, place.AlignY) = (Align.Center, Align.Start);
        foreach (var part in new Widget[] { mine, theirs, versus, place })
            Add(part);
        GameAudio.Play("pvp_textcoming");
        place.SlideIn(0, -200, 0.4f);
        mine.SlideIn(-900, 0, 0.4f);
        theirs.SlideIn(900, 0, 0.4f);
        Motion.Run(versus, 0.3f, t => versus.Zoom = t <= 0 ? 0 : 2.2f - 1.2f * t, ease: Eases.Linear, delay: 0.4f);
        Motion.Run(this, 0.12f, _ => { }, () => GameAudio.Play(CallOf(left)));
        Motion.Run(this, 0.26f, _ => { }, () => GameAudio.Play(CallOf(right)));
        Motion.Run(this, 0.4f, _ => { }, () => GameAudio.Play("pvp_vscoming"));
        Motion.Run(this, Shows, _ => { }, () => this.FadeTo(0, 0.25f, Destroy));
    }

    /// <summary>Each side has its own fanfare, and the General one that he ordered.</summary>
    private static string CallOf(GateSign side) =>
        side.IsOwn ? "versus_us" : side.Face == Pictures.KeyOf(Character.GeneralGreen) ? "pvp_gengreen" : "versus_them";

    private sealed class Half : Widget
    {
        private const float FromMiddle = 330;

        private readonly SKColor _color;
        private readonly bool _isLeft;

        public Half(GateSign sign, bool isLeft)
        {
            (_isLeft, _color) = (isLeft, sign.IsOwn ? Theme.Blue : Theme.Red);
            (AlignX, AlignY) = (isLeft ? Align.Start : Align.End, Align.Center);
            (Width, Height) = (HalfWidth, BandHeight);
            var inner = isLeft ? Align.End : Align.Start;
            Edges Beside(float distance) => isLeft ? new(0, 0, distance, 0) : new(distance, 0, 0, 0);
            Add(new Face(sign.Face, FaceSize) { Floats = true, AlignX = inner, AlignY = Align.Center, Margin = Beside(FromMiddle) });
            Add(new Label(sign.Title, Theme.Large with { Size = 29 })
            {
                Floats = true,
                AlignX = inner,
                AlignY = Align.Center,
                MaxWidth = FromMiddle - 96,
                MaxLines = 2,
                TextAlign = inner,
                Margin = Beside(88),
            });
        }

        protected override bool IsPainted => true;

        protected override float Bleed => 34;

        protected override void Paint(SKCanvas canvas)
        {
            float height = Size.Height, middle = _isLeft ? Size.Width : 0;
            var crack = s_crack.Select(point => (middle + point.X, point.Y * height)).ToArray();
            float outer = _isLeft ? 0 : Size.Width;
            using var band = Engine.Ui.Art.Shape([(outer, 0), .. crack, (outer, height)]);
            using var line = Engine.Ui.Art.Pen(Theme.Shade, 8);
            using var shader = SKShader.CreateLinearGradient(default, new(0, height),
                [_color.Lighter(0.3f), _color, _color.Darker(0.62f)], SKShaderTileMode.Clamp);
            using var fill = new SKPaint { Shader = shader, IsAntialias = true };
            canvas.DrawPath(band, line);
            canvas.DrawPath(band, fill);
            using var shell = Engine.Ui.Art.Pen(Theme.Cream, 5);
            for (int i = 1; i < crack.Length; i++)
                canvas.DrawLine(crack[i - 1].Item1, crack[i - 1].Item2, crack[i].Item1, crack[i].Item2, shell);
        }
    }
}
