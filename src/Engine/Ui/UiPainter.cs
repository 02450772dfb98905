using System.Diagnostics;
using System.Runtime.CompilerServices;
using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>Puts the cached pictures of widgets on a canvas, be it memory or the graphics card.</summary>
internal sealed class UiPainter
{
    /// <summary>Pictures that were not needed for so long are dropped.</summary>
    private const double SecondsKept = 5;

    /// <summary>So many small widgets are painted ahead in a frame; a larger one counts as several, by its area.</summary>
    private const int PaintsAhead = 12, PaintedArea = 60_000;

    /// <summary>And no longer than this, where text is long or the processor slow.</summary>
    private static readonly TimeSpan s_longestAhead = TimeSpan.FromMilliseconds(6);

    /// <summary>Nothing waits longer than this for its turn: what changes in every frame, and is drawn first, would leave the rest none.</summary>
    private static readonly TimeSpan s_longestWait = TimeSpan.FromSeconds(0.5);

    private static readonly SKSamplingOptions s_exact = new(SKFilterMode.Nearest);
    private static readonly SKSamplingOptions s_smooth = new(SKFilterMode.Linear);

    /// <summary>Bytes that are kept to paint in: fetched anew from the system for each picture, they cost as much as the painting.</summary>
    private const int MostRoom = 4 << 20;

    private readonly List<Widget> _painted = [];
    private readonly Stack<SKRect> _clips = [];
    private readonly SKPaint _paint = new();
    private static readonly SKColorFilter s_grey = SKColorFilter.CreateColorMatrix(
    [
        0.27f, 0.45f, 0.10f, 0, 0.08f,
        0.27f, 0.45f, 0.10f, 0, 0.08f,
        0.27f, 0.45f, 0.10f, 0, 0.10f,
        0, 0, 0, 1, 0,
    ]);

    private byte[] _room = [];
    private SKRect _clip;
    private double _nextLook;
    private int? _paintsLeft;
    private long _aheadSince;
    private long _pictureSince;
    private TimeSpan _spent;
    private TimeSpan? _patience;

    public SKCanvas Canvas { get; private set; } = null!;
    public float Scale { get; private set; } = 1;

    /// <summary>Of all that is drawn next.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>What is drawn next is painted however long that takes.</summary>
    public bool PaintsAll { get; set; }

    /// <param name="patience">
    /// So long may be painted what shows at once: the rest comes a frame later, which is seen less than a frame that stands.
    /// Without it all is painted, however long that takes.
    /// </param>
    public void Begin(SKCanvas canvas, float scale, SKSize pixels, TimeSpan? patience)
    {
        Canvas = canvas;
        Scale = scale;
        Opacity = 1;
        _spent = default;
        _patience = patience;
        _clip = SKRect.Create(pixels);
        if (Time.RealNow < _nextLook)
            return;
        _nextLook = Time.RealNow + 1;
        DropUnused();
    }

    /// <summary>Paints some of the widgets that a drawing needs, without showing them. False: some are left for the next frame.</summary>
    public bool PaintAhead(Action draw)
    {
        if (_patience is null)
            return true;
        _paintsLeft = PaintsAhead;
        _aheadSince = Stopwatch.GetTimestamp();
        Canvas.Save();
        Canvas.ClipRect(SKRect.Empty);
        draw();
        Canvas.Restore();
        bool isDone = _paintsLeft > 0;
        _paintsLeft = null;
        return isDone;
    }

    /// <summary>Asked before a widget paints itself anew.</summary>
    /// <param name="refused">When it was first told to wait, until it has painted itself.</param>
    public bool MayPaint(SKSize size, ref long? refused)
    {
        if (_paintsLeft is not { } left)
        {
            if (PaintsAll || _patience is null || _spent < _patience)
                return true;
            refused ??= Time.Clock.GetTimestamp();
            return Time.Clock.GetElapsedTime(refused.Value) > s_longestWait;
        }
        if (left <= 0)
            return false;
        _paintsLeft = Stopwatch.GetElapsedTime(_aheadSince) < s_longestAhead ? left - 1 - (int)(size.Width * size.Height / PaintedArea) : 0;
        return true;
    }

    public void Keep(Widget widget) => _painted.Add(widget);

    /// <summary>Somewhere to paint a widget, until <see cref="Finish"/>. What is on it already is anybody's.</summary>
    public unsafe SKSurface BeginPicture(int width, int height)
    {
        _pictureSince = Stopwatch.GetTimestamp();
        var info = PaintSurface.Info(width, height);
        if (Canvas.Context is null || info.BytesSize > MostRoom)
            return PaintSurface.Create(width, height);
        if (_room.Length < info.BytesSize)
            _room = GC.AllocateUninitializedArray<byte>(info.BytesSize, pinned: true);
        return SKSurface.Create(info, (nint)Unsafe.AsPointer(ref _room[0]), info.RowBytes);
    }

    /// <summary>
    /// Ends the painting. On the graphics card the picture moves there instead of being held a second time in memory.
    /// Whoever keeps it must release it in this thread.
    /// </summary>
    public SKImage Finish(SKSurface surface)
    {
        if (Canvas.Context is not GRContext card)
            return surface.Snapshot();
        using var pixels = surface.PeekPixels();
        using var picture = SKImage.FromPixels(pixels);
        var moved = picture.ToTextureImage(card, mipmapped: false, budgeted: false) ?? surface.Snapshot();
        _spent += Stopwatch.GetElapsedTime(_pictureSince);
        return moved;
    }

    public void DrawPicture(SKImage picture, SKPointI origin, float detail, SKMatrix matrix, bool grey)
    {
        _paint.Color = new SKColor(255, 255, 255, (byte)(Opacity * 255 + 0.5f));
        _paint.ColorFilter = grey ? s_grey : null;
        if (detail == 1 && matrix.SkewX == 0 && MathF.Abs(matrix.ScaleX - Scale) < 0.0005f)
        {
            // Whole pixels keep text sharp.
            Canvas.SetMatrix(SKMatrix.Identity);
            Canvas.DrawImage(picture, MathF.Round(matrix.TransX) + origin.X, MathF.Round(matrix.TransY) + origin.Y, s_exact, _paint);
            return;
        }
        Canvas.SetMatrix(matrix.PreConcat(SKMatrix.CreateScale(1 / (Scale * detail), 1 / (Scale * detail))));
        Canvas.DrawImage(picture, origin.X, origin.Y, s_smooth, _paint);
    }

    public void Fill(SKMatrix matrix, SKSize size, SKColor color)
    {
        _paint.ColorFilter = null;
        _paint.Color = color.WithAlpha((byte)(color.Alpha * Opacity + 0.5f));
        Canvas.SetMatrix(matrix);
        Canvas.DrawRect(SKRect.Create(size), _paint);
    }

    public bool IsOutside(SKMatrix matrix, SKSize size)
    {
        if (matrix.SkewX != 0)
            return false;
        // Ribbons, badges and shadows may stick out of their owner.
        var slack = 70 * matrix.ScaleX;
        return matrix.TransX - slack > _clip.Right || matrix.TransY - slack > _clip.Bottom
            || matrix.TransX + size.Width * matrix.ScaleX + slack < _clip.Left
            || matrix.TransY + size.Height * matrix.ScaleY + slack < _clip.Top;
    }

    /// <param name="reach">Where it will be painted, if known: a layer costs as much as its area.</param>
    public static void BeginLayer(SKCanvas canvas, float opacity, bool grey, SKRect? reach = null)
    {
        using var paint = new SKPaint();
        paint.Color = new SKColor(255, 255, 255, (byte)(opacity * 255 + 0.5f));
        paint.ColorFilter = grey ? s_grey : null;
        if (reach is { } limit)
            canvas.SaveLayer(limit, paint);
        else
            canvas.SaveLayer(paint);
    }

    /// <summary>Has all that comes until <see cref="EndFade"/> take the <see cref="Opacity"/> as one.</summary>
    /// <param name="reach">Where what fades is painted, in pixels.</param>
    public void BeginFade(SKRect reach)
    {
        Canvas.SetMatrix(SKMatrix.Identity);
        BeginLayer(Canvas, Opacity, false, SKRect.Inflate(reach, 1, 1));
        Opacity = 1;
    }

    public void EndFade() => Canvas.Restore();

    public void BeginClip(SKMatrix matrix, SKSize size)
    {
        Canvas.Save();
        Canvas.SetMatrix(matrix);
        Canvas.ClipRect(SKRect.Create(size), SKClipOperation.Intersect, true);
        _clips.Push(_clip);
        _clip = SKRect.Intersect(_clip, matrix.MapRect(SKRect.Create(size)));
    }

    public void EndClip()
    {
        Canvas.Restore();
        _clip = _clips.Pop();
    }

    public void DropAll()
    {
        foreach (var widget in _painted)
            widget.ReleasePicture();
        _painted.Clear();
        _nextLook = 0;
    }

    private void DropUnused() => _painted.RemoveAll(widget =>
    {
        if (Time.RealNow - widget.LastDrawn < SecondsKept && widget.Exists())
            return false;
        widget.ReleasePicture();
        return true;
    });
}
