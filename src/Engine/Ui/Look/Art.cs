using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>The pieces of which every widget's look is made.</summary>
public static class Art
{
    /// <summary>From here on, working colours out once a line beats doing so for each point.</summary>
    private const float LargeArea = 100 * 100;

    public static SKRect Grow(this SKRect rect, float by)
    {
        rect.Inflate(by, by);
        return rect;
    }

    public static void Fill(this SKCanvas canvas, SKRect rect, float radius, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawRoundRect(rect, radius, radius, paint);
    }

    /// <summary>Colours from top to bottom.</summary>
    public static void Fill(this SKCanvas canvas, SKRect rect, float radius, params SKColor[] colors)
    {
        using var shader = rect.Width * rect.Height > LargeArea
            ? ColumnDownwards(rect, canvas.TotalMatrix.ScaleY, colors)
            : Downwards(rect.Top, rect.Bottom, colors);
        using var paint = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawRoundRect(rect, radius, radius, paint);
    }

    /// <summary>A glow from the middle.</summary>
    public static void FillRound(this SKCanvas canvas, SKRect rect, float radius, params SKColor[] colors)
    {
        using var shader = SKShader.CreateRadialGradient(new SKPoint(rect.MidX, rect.MidY),
            MathF.Max(rect.Width, rect.Height) * 0.68f, colors, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawRoundRect(rect, radius, radius, paint);
    }

    public static void Outline(this SKCanvas canvas, SKRect rect, float radius, SKColor color, float width)
    {
        using var paint = Pen(color, width);
        canvas.DrawRoundRect(rect, radius, radius, paint);
    }

    /// <summary>A golden ring around the one thing that is chosen.</summary>
    public static void Chosen(this SKCanvas canvas, SKRect rect, float radius)
    {
        canvas.Fill(rect.Grow(6.5f), radius + 6.5f, Theme.Ink);
        canvas.Fill(rect.Grow(4.8f), radius + 4.8f, Theme.Rgb(0xFFE36A), Theme.Of(ButtonKind.Chosen));
    }

    public static void Shadow(this SKCanvas canvas, SKRect rect, float radius, float softness = 8, byte strength = 110, float drop = 5)
    {
        rect.Offset(0, drop);
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, softness * 0.5f);
        using var paint = new SKPaint { Color = Theme.Night.WithAlpha(strength), MaskFilter = blur, IsAntialias = true };
        canvas.DrawRoundRect(rect, radius, radius, paint);
    }

    /// <summary>A raised, glossy surface with a darker lower lip; pressed it sinks onto the lip.</summary>
    public static void Raised(this SKCanvas canvas, SKRect rect, float radius, SKColor color, bool pressed = false)
    {
        canvas.Shadow(rect, radius, 4, 110, 3);
        canvas.Fill(rect.Grow(2.5f), radius + 2.5f, Theme.Ink);
        canvas.Fill(rect, radius, color.Darker(0.62f));
        var face = rect;
        if (pressed)
            face.Top += 3;
        face.Bottom -= pressed ? 1.5f : 5;
        canvas.Fill(face, radius, color.Lighter(pressed ? 0.16f : 0.38f), color, color.Darker(0.9f));
        var gloss = face.Grow(-2.5f);
        gloss.Bottom = gloss.Top + gloss.Height * 0.42f;
        canvas.Fill(gloss, MathF.Min(radius * 0.7f, gloss.Height / 2), Theme.White.WithAlpha((byte)(pressed ? 60 : 120)), Theme.White.WithAlpha(26));
    }

    /// <summary>A light sheet with a thin wooden edge, for rows and boxes.</summary>
    public static void Sheet(this SKCanvas canvas, SKRect rect, float radius = 13)
    {
        canvas.Shadow(rect, radius, 3, 60, 2);
        canvas.Fill(rect.Grow(2), radius + 2, Theme.Rgb(0xA8733E));
        canvas.Fill(rect, radius, Theme.Rgb(0xFFFDF4), Theme.Rgb(0xFFEFCF));
    }

    /// <summary>The wooden frame of a window with its cream inside.</summary>
    public static void Frame(this SKCanvas canvas, SKRect rect, float radius = 26)
    {
        var inside = rect.Grow(-11);
        canvas.Save();
        // Most of a window lies under its cream: painting wood there first would cost more than all the rest.
        canvas.ClipRect(inside.Grow(-radius), SKClipOperation.Difference);
        canvas.Shadow(rect, radius, 16, 150, 9);
        canvas.Fill(rect.Grow(3), radius + 3, Theme.Ink);
        canvas.Fill(rect, radius, Theme.Rgb(0xE7A45C), Theme.Wood, Theme.Rgb(0x8A4C25));
        canvas.Save();
        canvas.ClipRect(new SKRect(rect.Left, rect.Top, rect.Right, rect.MidY));
        canvas.Outline(rect.Grow(-2), radius - 2, Theme.Rgb(0xFFD79A).WithAlpha(200), 2);
        canvas.Restore();
        using (var grain = Pen(Theme.Rgb(0x7A4120).WithAlpha(70), 1.2f))
        {
            for (var y = rect.Top + radius; y < rect.Bottom - radius; y += 62)
            {
                canvas.DrawLine(rect.Left, y, rect.Left + 11, y + 9, grain);
                canvas.DrawLine(rect.Right - 11, y + 5, rect.Right, y, grain);
            }
        }
        canvas.Fill(inside.Grow(2.5f), radius - 7, Theme.Rgb(0x5E3219));
        canvas.Restore();

        canvas.Fill(inside, radius - 10, Theme.Cream, Theme.Rgb(0xFBE8C4), Theme.Sand);
        // The shade of the frame: thin lines, as a blur would go over the whole window.
        const int Lines = 8;
        for (int i = 0; i < Lines; i++)
        {
            float fades = 1 - i / (float)Lines;
            canvas.Outline(inside.Grow(-i - 0.5f), MathF.Max(2, radius - 10 - i), Theme.Rgb(0x8A5A30).WithAlpha((byte)(105 * fades * fades)), 1.1f);
        }
    }

    public static void Stud(this SKCanvas canvas, float x, float y, float radius = 6.5f)
    {
        using var hole = new SKPaint { Color = Theme.Rgb(0x5A2E14), IsAntialias = true };
        canvas.DrawCircle(x, y + 1, radius + 1.6f, hole);
        using var shader = SKShader.CreateRadialGradient(new SKPoint(x - radius * 0.3f, y - radius * 0.4f), radius * 1.3f,
            [Theme.Rgb(0xFFF2B0), Theme.Rgb(0xFFC738), Theme.Rgb(0xC07A18)], SKShaderTileMode.Clamp);
        using var gold = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawCircle(x, y, radius, gold);
    }

    /// <summary>A title band whose ends fold back behind it.</summary>
    public static void Ribbon(this SKCanvas canvas, SKRect rect, SKColor color)
    {
        using var line = Pen(Theme.Rgb(0x2E1A2C), 5);
        using var tail = new SKPaint { Color = color.Darker(0.78f), IsAntialias = true };
        using var fold = new SKPaint { Color = color.Darker(0.4f), IsAntialias = true };
        var half = rect.Height / 2;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side < 0 ? rect.Left : rect.Right;
            var top = rect.Top + 9;
            using var end = Shape((x - side * 14, top), (x + side * 34, top), (x + side * 20, top + half),
                (x + side * 34, top + rect.Height), (x - side * 14, top + rect.Height));
            canvas.DrawPath(end, line);
            canvas.DrawPath(end, tail);
            using var corner = Shape((x - side * 14, rect.Bottom), (x, rect.Bottom), (x - side * 14, rect.Bottom + 9));
            canvas.DrawPath(corner, fold);
        }
        canvas.Shadow(rect, 10, 5, 100, 4);
        canvas.Fill(rect.Grow(2.5f), 11, Theme.Rgb(0x2E1A2C));
        canvas.Fill(rect, 9, color.Lighter(0.35f), color, color.Darker(0.62f));
        canvas.Outline(rect.Grow(-3.5f), 6, Theme.White.WithAlpha(110), 1.6f);
    }

    /// <summary>A trough filled up to a share, from the side where reading starts.</summary>
    public static void Bar(this SKCanvas canvas, SKRect rect, float share, SKColor color, bool fromRight = false)
    {
        var radius = rect.Height / 2;
        canvas.Fill(rect.Grow(2.2f), radius + 2.2f, Theme.Shade);
        canvas.Fill(rect, radius, Theme.Rgb(0x3A2434));
        share = Math.Clamp(share, 0, 1);
        if (share <= 0)
            return;
        canvas.Save();
        using (var clip = new SKRoundRect(rect, radius))
            canvas.ClipRoundRect(clip, SKClipOperation.Intersect, true);
        var filled = rect;
        if (fromRight)
            filled.Left = rect.Right - rect.Width * share;
        else
            filled.Right = rect.Left + rect.Width * share;
        canvas.Fill(filled, 0, color.Lighter(0.4f), color, color.Darker(0.74f));
        canvas.Fill(SKRect.Create(filled.Left, filled.Top + 1.5f, filled.Width, filled.Height * 0.28f), 0, Theme.White.WithAlpha(95));
        canvas.Restore();
    }

    /// <summary>Six-sided gem that carries a card's price.</summary>
    public static void Gem(this SKCanvas canvas, float x, float y, float radius, SKColor color)
    {
        var corners = new (float, float)[6];
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 3 + MathF.PI / 6);
            corners[i] = (x + cos * radius, y + sin * radius * 1.08f);
        }
        using var gem = Shape(corners);
        using var line = Pen(Theme.Rgb(0x2A1040), radius * 0.36f);
        using var rim = Pen(color.Lighter(0.2f), radius * 0.12f);
        using var shader = Downwards(y - radius, y + radius, color.Lighter(0.5f), color, color.Darker(0.6f));
        using var fill = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawPath(gem, line);
        canvas.DrawPath(gem, rim);
        canvas.DrawPath(gem, fill);
    }

    /// <summary>What a troop costs in a fight.</summary>
    public static void EnergyGem(this SKCanvas canvas, float x, float y, float radius, int energy)
    {
        canvas.Gem(x, y, radius, Theme.Rgb(0xC63CE8));
        canvas.Text($"{energy}", x, y - radius * 0.05f, new TextLook(radius * 1.2f, Theme.White, Theme.Rgb(0x4A0E70)));
    }

    /// <summary>Stands before a level where there is little room; the language decides.</summary>
    public static string LevelSign { get; set; } = "Lv";

    public static void LevelPlate(this SKCanvas canvas, SKRect plate, int level)
    {
        canvas.Fill(plate, 5, Theme.Night.WithAlpha(190));
        canvas.Text($"{LevelSign}{level}", plate.MidX, plate.MidY, new TextLook(MathF.Min(plate.Width * 0.38f, plate.Height * 0.9f), Theme.Rgb(0xFFE58A)));
    }

    /// <summary>Text with its middle on a point.</summary>
    public static void Text(this SKCanvas canvas, string text, float x, float y, TextLook look)
    {
        var layout = new TextLayout(text, look);
        layout.Paint(canvas, x - layout.Size.Width / 2, y - layout.Size.Height / 2);
    }

    public static SKPaint Pen(SKColor color, float width) => new()
    {
        Color = color,
        StrokeWidth = width,
        IsStroke = true,
        IsAntialias = true,
        StrokeCap = SKStrokeCap.Round,
        StrokeJoin = SKStrokeJoin.Round,
    };

    public static SKPath Shape(params ReadOnlySpan<(float X, float Y)> corners)
    {
        var path = new SKPath();
        path.MoveTo(corners[0].X, corners[0].Y);
        foreach (var (x, y) in corners[1..])
            path.LineTo(x, y);
        path.Close();
        return path;
    }

    private static SKShader Downwards(float top, float bottom, params SKColor[] colors)
        => SKShader.CreateLinearGradient(new SKPoint(0, top), new SKPoint(0, bottom), colors, SKShaderTileMode.Clamp);

    /// <summary>The same colours from a picture one point wide: a window's frame takes a sixth of the time.</summary>
    private static SKShader ColumnDownwards(SKRect rect, float scale, SKColor[] colors)
    {
        int lines = Math.Max(1, (int)MathF.Ceiling(rect.Height * scale));
        using var column = PaintSurface.Create(1, lines);
        using (var shader = Downwards(0, lines, colors))
        using (var paint = new SKPaint { Shader = shader, BlendMode = SKBlendMode.Src })
            column.Canvas.DrawPaint(paint);
        using var picture = column.Snapshot();
        return picture.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, SKMatrix.CreateScaleTranslation(1, rect.Height / lines, 0, rect.Top));
    }
}
