using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Who fights on a side, and how strong the gate still is.</summary>
public sealed class GateSign : Overlay
{
    private const float FaceSize = 58, BarWidth = 300;

    private readonly ProgressBar _bar;
    private readonly Label _name;
    private readonly Face _face;
    private readonly float _startHp;

    public GateSign(int side, bool isOwn, string name, string face, float startHp)
    {
        (_startHp, IsOwn) = (startHp, isOwn);
        var near = side == 0 ? Align.Start : Align.End;
        Name = $"Gate {side}";
        (AlignX, AlignY) = (near, Align.Start);
        Margin = (16, 14, 16, 0);
        (Width, Height) = (FaceSize + BarWidth, FaceSize + 4);
        Edges BesideFace(float top) => side == 0 ? new(FaceSize - 8, top, 0, 0) : new(0, top, FaceSize - 8, 0);
        _bar = new ProgressBar(1, SideColors.Of(isOwn)) { Height = 25, AlignY = Align.Start, Margin = BesideFace(25) };
        _name = new Label(name, Theme.Bright with { Size = 17 })
        {
            AlignX = near,
            AlignY = Align.Start,
            Margin = side == 0 ? new(FaceSize + 8, 2, 0, 0) : new(0, 2, FaceSize + 8, 0),
        };
        _face = new Face(face, FaceSize) { AlignX = near, AlignY = Align.Center };
        Add(_bar);
        Add(_name);
        Add(_face);
        ShowHp(startHp);
    }

    public bool IsOwn { get; }

    public string Title => _name.Text;

    /// <summary>Key of the picture.</summary>
    public string Face => _face.Picture;

    public void ShowHp(float hp)
    {
        hp = MathF.Max(0, hp);
        _bar.Value = _startHp > 0 ? hp / _startHp : 0;
        _bar.Text = $"{((int)MathF.Ceiling(hp)).Grouped()} / {((int)_startHp).Grouped()}";
    }

    public void TakeHit()
    {
        Motion.Run(this, 0.25f, t => Offset = new SKPoint(MathF.Sin(t * 18) * 5 * (1 - t), 0), ease: Eases.Linear, name: "hit");
    }
}
