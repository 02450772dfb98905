using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Fight;

/// <summary>The damage of one hit, rising from whoever took it. Hits in quick succession begin at different heights.</summary>
public sealed class HitNumber : Label
{
    private const float Lasts = 1, MostAbove = 40;

    private readonly float _size;
    private readonly float _above = Random.Shared.NextSingle() * MostAbove;
    private float _age;

    public HitNumber(float amount, SKColor color, float size = 17) : base(amount.WithTenth(), new TextLook(size, color, Theme.Shade))
    {
        _size = size;
        Pivot = new(0.5f, 1);
        Motion.Run(this, Step);
    }

    // The decimal is small: it matters to nobody but those who count.
    protected override IReadOnlyList<TextSpan> Spans
    {
        get
        {
            int point = Text.IndexOf(Amounts.DecimalPoint, StringComparison.Ordinal);
            return point < 0 ? [new(Text, Look)] : [new(Text[..point], Look), new(Text[point..], Look with { Size = _size * 0.55f })];
        }
    }

    private bool Step(float seconds)
    {
        _age += seconds;
        Offset = new SKPoint(0, -_above - 26 * Eases.Out(MathF.Min(1, _age / Lasts)));
        Zoom = 1 + 0.5f * MathF.Max(0, 1 - _age / 0.12f);
        Opacity = MathF.Min(1, (Lasts - _age) * 4);
        if (_age < Lasts)
            return true;
        Destroy();
        return false;
    }
}
