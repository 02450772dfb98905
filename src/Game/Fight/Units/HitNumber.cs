using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Fight;

/// <summary>The damage of one hit, flying off whoever took it. Hits in quick succession each have a way of their own.</summary>
public sealed class HitNumber : Label
{
    private const float Rise = 26, MostAbove = 40, MostAside = 52;

    /// <summary>Multiples of these fill a square without ever coming near to each other soon.</summary>
    private const float UpShare = 0.7549f, AsideShare = 0.5698f;

    private readonly float _size;
    private readonly float _above, _aside;
    private float _age;

    /// <param name="turn">How many hits there were before.</param>
    /// <param name="spread">Larger ones, or many more at once, need more room than 1.</param>
    public HitNumber(float amount, SKColor color, float size, int turn, bool toRight, float spread = 1)
        : base(amount.WithTenth(), new TextLook(size, color, Theme.Shade))
    {
        _size = size;
        _above = spread * MostAbove * (turn * UpShare % 1);
        _aside = spread * MostAside * (turn * AsideShare % 1) * (toRight ? 1 : -1);
        Pivot = new(0.5f, 1);
        Motion.Run(this, Step);
    }

    /// <summary>Seconds until it is gone.</summary>
    public float Lasts { get; init; } = 1;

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
        float way = Eases.Out(MathF.Min(1, _age / Lasts));
        Offset = new SKPoint(_aside * (0.4f + 0.6f * way), -_above - Rise * way);
        Zoom = 1 + 0.5f * MathF.Max(0, 1 - _age / 0.12f);
        Opacity = MathF.Min(1, (Lasts - _age) * 4);
        if (_age < Lasts)
            return true;
        Destroy();
        return false;
    }
}
