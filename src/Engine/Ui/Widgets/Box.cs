using SkiaSharp;

namespace Velmor.Engine.Ui;

public enum BoxLook
{
    /// <summary>A light sheet with a wooden edge: rows of lists.</summary>
    Sheet,

    /// <summary>A soft darker field in a window: groups of facts.</summary>
    Inset,

    /// <summary>A dark plate over the world.</summary>
    Dark,

    /// <summary>The wooden frame of a window, without title and corner button.</summary>
    Frame,
}

/// <summary>A column on a background.</summary>
public class Box : Column
{
    private readonly BoxLook _look;

    public Box(BoxLook look = BoxLook.Sheet)
    {
        _look = look;
        Solid = look != BoxLook.Inset;
        Padding = look == BoxLook.Frame ? 22 : 10;
        Gap = 4;
    }

    protected override bool IsPainted => true;

    protected override float Bleed => _look == BoxLook.Frame ? 34 : 8;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        switch (_look)
        {
            case BoxLook.Sheet:
                canvas.Sheet(area);
                break;
            case BoxLook.Inset:
                canvas.Fill(area, 13, Theme.Rgb(0xE9C78F).WithAlpha(150));
                break;
            case BoxLook.Dark:
                canvas.Shadow(area, 14, 6, 110, 3);
                canvas.Fill(area.Grow(2), 16, Theme.Night.WithAlpha(225));
                canvas.Fill(area, 14, Theme.Rgb(0x3A3058).WithAlpha(235), Theme.Rgb(0x2B2148).WithAlpha(235));
                canvas.Outline(area.Grow(-1.5f), 12, Theme.White.WithAlpha(45), 1.3f);
                break;
            default:
                canvas.Frame(area);
                break;
        }
    }
}
