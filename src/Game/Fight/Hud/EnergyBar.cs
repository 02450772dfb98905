using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>Points of energy, the next one filling, and their number on a gem.</summary>
public sealed class EnergyBar : Widget
{
    private const float GemRadius = 20;

    /// <summary>Of a point, in sixteenths: from here on it shines, and the finger can go to the card.</summary>
    private const int AlmostFull = 12;

    private static readonly SKColor s_color = Theme.Rgb(0xC63CE8);

    private int _energy;
    private int _part;

    public EnergyBar() => (Height, Width) = (26, 460);

    /// <summary>How many there can be.</summary>
    public int Most { get; set; } = FightSide.MaxEnergy;

    protected override bool IsPainted => true;

    protected override float Bleed => 16;

    /// <param name="pEnergy">Units that make others may have driven it below 0.</param>
    /// <param name="pLeftover">Seconds gathered towards the next point.</param>
    public void SetEnergyUI(int pEnergy, float pLeftover)
    {
        int before = _energy;
        Set(ref _energy, Math.Min(pEnergy, Most));
        Set(ref _part, pEnergy < 0 ? 0 : (int)(Math.Clamp(pLeftover / Vars.IncreaseEnergyTime, 0, 1) * 16));
        if (_energy == Most && before < _energy && ActiveInTree)
            this.Bounce(0.04f);
    }

    protected override void Paint(SKCanvas canvas)
    {
        var bar = new SKRect(GemRadius, 3, Size.Width, Size.Height - 3);
        float slot = bar.Width / Most;
        canvas.Fill(bar.Grow(3), 13, Theme.Shade);
        canvas.Fill(bar, 10, Theme.Rgb(0x3A1A4A));
        for (var i = 0; i < Most; i++)
        {
            var point = SKRect.Create(bar.Left + i * slot + 1.5f, bar.Top + 1.5f, slot - 3, bar.Height - 3);
            if (i < _energy)
                canvas.Fill(point, 6, s_color.Lighter(0.6f), s_color, s_color.Darker(0.75f));
            else if (i == _energy && _part > 0)
                canvas.Fill(point with { Right = point.Left + point.Width * _part / 16 }, 5,
                    _part >= AlmostFull ? s_color.Lighter(0.35f) : s_color.WithAlpha(120));
        }
        canvas.Gem(GemRadius - 2, Size.Height / 2, GemRadius, s_color);
        canvas.Text($"{_energy}", GemRadius - 2, Size.Height / 2 - 1, new TextLook(21, Theme.White, Theme.Rgb(0x4A0E70)));
    }
}
