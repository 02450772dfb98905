using System.Globalization;
using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Fight;

/// <summary>The bar above a unit: level, health, shield, charge, and the spells that work on it.</summary>
public sealed class LookAtHpSprite : Widget
{
    private const int IconSlots = 3;
    /// <summary>Thirty of them stand above a crowd: each is slim, or they would hide the faces behind.</summary>
    private const float BarHeight = 4;

    public const float LargestBadge = 15;

    private const float IconSize = 25;

    private readonly int _level;
    private readonly SKColor _color;
    private readonly float _barWidth;
    private readonly Icon[] _icons;
    private int _hp = 100;
    private int _shield;
    private int _charge = -1;
    private float _badge = LargestBadge;

    /// <param name="width">Strong units have longer bars.</param>
    /// <param name="charges">Whether the viewer sees how far the unit's charge has come.</param>
    public LookAtHpSprite(int level, SKColor color, float width, bool charges)
    {
        (_level, _color, _barWidth) = (level, color, width);
        (Width, Height) = (width + LargestBadge, 20);
        Pivot = new(0.5f, 1);
        _charge = charges ? 0 : -1;
        _icons = [.. Enumerable.Range(0, IconSlots).Select(slot => new Icon("", IconSize)
        {
            Active = false,
            Floats = true,
            AlignX = Align.Start,
            AlignY = Align.Start,
            Margin = (LargestBadge + slot * (IconSize + 1), -IconSize, 0, 0),
        })];
        foreach (var icon in _icons)
            Add(icon);
    }

    /// <summary>How large the level stands beside the bar.</summary>
    public float Badge { set => Set(ref _badge, value); }

    public float shieldPercentage { get => _shield / 100f; set => Set(ref _shield, Percent(value)); }

    /// <summary>The spells whose icons show, in their order.</summary>
    internal IEnumerable<string> Effects => _icons.Where(icon => icon.Active).Select(icon => icon.Key);

    protected override bool IsPainted => true;

    protected override float Bleed => 4;

    /// <param name="fraction">Of the health that is left.</param>
    public void SetHp(float fraction) => Set(ref _hp, Percent(fraction));

    public void SetCharge(float fraction)
    {
        if (_charge >= 0)
            Set(ref _charge, Percent(fraction) / 5 * 5);
    }

    public void SetEffect(int spell) => ShowIcons([.. Effects, Key(spell)]);

    public void UnsetEffect(int spell)
    {
        string[] shown = [.. Effects];
        int last = Array.LastIndexOf(shown, Key(spell));
        if (last >= 0)
            ShowIcons([.. shown[..last], .. shown[(last + 1)..]]);
    }

    protected override void Paint(SKCanvas canvas)
    {
        PaintBar(canvas);
        var badge = SKRect.Create(LargestBadge - _badge, Size.Height - (LargestBadge + _badge) / 2 + 0.5f, _badge, _badge);
        canvas.Fill(badge, 5, Theme.Shade);
        canvas.Fill(badge.Grow(-1.6f), 4, _color, _color.Darker(0.75f));
        canvas.Text((_level + 1).ToString(CultureInfo.InvariantCulture), badge.MidX, badge.MidY, new TextLook(_badge * 0.7f, Theme.White));
    }

    private void PaintBar(SKCanvas canvas)
    {
        var bar = SKRect.Create(LargestBadge - 2, Size.Height - BarHeight - 3, _barWidth, BarHeight);
        canvas.Fill(bar.Grow(1.8f), 4, Theme.Shade);
        canvas.Fill(bar, 2.5f, Theme.Rgb(0x4A3448));
        if (_hp > 0)
        {
            var life = bar with { Right = bar.Left + MathF.Max(3, bar.Width * _hp / 100) };
            canvas.Fill(life, 2.5f, _color.Lighter(0.45f), _color);
        }
        if (_shield > 0)
        {
            var shield = bar with { Right = bar.Left + bar.Width * _shield / 100, Bottom = bar.Top + BarHeight * 0.45f };
            canvas.Fill(shield, 1.5f, Theme.White, Theme.Rgb(0xB8ECFF));
        }
        if (_charge >= 0)
        {
            var charge = SKRect.Create(bar.Left, bar.Top - 7, bar.Width, 4);
            canvas.Fill(charge.Grow(1.4f), 3, Theme.Shade);
            canvas.Fill(charge with { Right = charge.Left + charge.Width * _charge / 100 }, 2, Theme.Gold);
        }
    }

    private void ShowIcons(string[] keys)
    {
        for (var slot = 0; slot < IconSlots; slot++)
        {
            _icons[slot].Active = slot < keys.Length;
            if (slot < keys.Length)
                _icons[slot].Key = keys[slot];
        }
    }

    private static string Key(int spell) => spell.ToString(CultureInfo.InvariantCulture);

    private static int Percent(float fraction) => (int)MathF.Ceiling(Math.Clamp(fraction, 0, 1) * 100);
}
