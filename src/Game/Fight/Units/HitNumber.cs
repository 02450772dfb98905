using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Fight;

/// <summary>
/// The damage that rises from somebody who was hit. Hits in quick succession add up in one number: a crowd under fire
/// stays readable.
/// </summary>
public sealed class HitNumber : Label
{
    private const float AddsFor = 0.5f, Lasts = 1;

    private readonly float _size;
    private float _amount;
    private float _age;
    private float _sinceHit;

    public HitNumber(SKColor color, float size = 17) : base("0", new TextLook(size, color, Theme.Shade))
    {
        _size = size;
        Pivot = new(0.5f, 1);
        Motion.Run(this, Step);
    }

    /// <summary>Whether a further hit still counts into this number.</summary>
    public bool TakesMore => _age < AddsFor;

    // The decimal is small: it matters to nobody but those who count.
    protected override IReadOnlyList<TextSpan> Spans
    {
        get
        {
            int point = Text.IndexOf(Amounts.DecimalPoint, StringComparison.Ordinal);
            return point < 0 ? [new(Text, Look)] : [new(Text[..point], Look), new(Text[point..], Look with { Size = _size * 0.55f })];
        }
    }

    public void AddHit(float amount)
    {
        _amount += amount;
        _sinceHit = 0;
        Text = _amount.WithTenth();
    }

    private bool Step(float seconds)
    {
        _age += seconds;
        _sinceHit += seconds;
        Offset = new SKPoint(0, -26 * Eases.Out(MathF.Min(1, _age / Lasts)));
        Zoom = 1 + 0.5f * MathF.Max(0, 1 - _sinceHit / 0.12f);
        Opacity = MathF.Min(1, (Lasts - _age) * 4);
        if (_age < Lasts)
            return true;
        Destroy();
        return false;
    }
}
