using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Rules.Entities;

namespace Velmor.Ui;

/// <summary>A round portrait that can be pressed.</summary>
public sealed class Face : Widget
{
    private readonly Icon _picture;
    private bool _selected;

    public Face(int avatar, float size = 70) : this($"{avatar}", size) => Avatar = avatar;

    /// <param name="picture">Key of the picture of somebody who is no player.</param>
    public Face(string picture, float size = 70)
    {
        IsFlat = Solid = true;
        Width = Height = MinHeight = size; // Round, even where it stands out of something lower.
        _picture = new Icon(KeyOf(picture), size * 0.86f) { AlignX = Align.Center, AlignY = Align.Center };
        Add(_picture);
    }

    public int Avatar
    {
        get;
        set
        {
            field = value;
            Picture = $"{value}";
        }
    }

    public string Picture { get => _picture.Key; set => _picture.Key = KeyOf(value); }

    public bool IsSelected { get => _selected; set => Set(ref _selected, value); }

    /// <summary>Whoever has chosen no face yet has the cook's.</summary>
    private static string KeyOf(string picture) => picture == "0" ? $"{AvatarIds.First}" : picture;

    protected override bool IsPainted => true;

    protected override float Bleed => 12;

    protected override void StateChanged()
    {
        Zoom = IsPressed ? 0.94f : 1;
        Invalidate();
    }

    public override void Click()
    {
        UiRoot.Sound?.Invoke("defaultclick");
        base.Click();
    }

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        var radius = Size.Width / 2;
        canvas.Shadow(area, radius, 5, 120, 4);
        if (_selected)
            canvas.Chosen(area.Grow(2), radius + 2);
        canvas.Fill(area.Grow(3), radius + 3, Theme.Ink);
        canvas.Fill(area, radius, Theme.Rgb(0xFFD873), Theme.Rgb(0xE08A2C));
        canvas.Fill(area.Grow(-4), radius - 4, IsHovered ? Theme.Rgb(0xC4F0FA) : Theme.Rgb(0xA8E4F6), Theme.Rgb(0x4FA6DC));
    }
}
