using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

public abstract partial class Widget
{
    private SKImage? _picture;
    private SKPointI _pictureOrigin;
    private float _pictureScale;
    private bool _pictureStale = true;
    private long? _refused;

    /// <summary>Moves the widget without touching the layout.</summary>
    public SKPoint Offset { get; set => SetPlace(ref field, value); }

    /// <summary>Degrees, clockwise around the <see cref="Pivot"/>.</summary>
    public float Turn { get; set => SetPlace(ref field, value); }

    public float Zoom { get; set => SetPlace(ref field, value); } = 1;

    public float Opacity { get; set => SetPlace(ref field, value); } = 1;

    /// <summary>Fixed point of turning and zooming, as a share of the size.</summary>
    public SKPoint Pivot { get; set => SetPlace(ref field, value); } = new(0.5f, 0.5f);

    /// <summary>Draws the widget and all in it without colour.</summary>
    public bool Grey { get; set => SetPlace(ref field, value); }

    /// <summary>The answer to a press is late.</summary>
    internal bool IsPending { get; set => SetPlace(ref field, value); }

    /// <summary>It no longer reacts because it goes, and keeps its colours to the end.</summary>
    internal bool IsLeaving { get; set; }

    /// <summary>
    /// Keeps everything inside in one picture: quicker for what changes seldom and as a whole, like a button with
    /// its texts; wasteful where single parts move.
    /// </summary>
    public bool IsFlat { get; set => SetPlace(ref field, value); }

    /// <summary>
    /// Each part inside fades for itself. Where parts overlap, those below shine through, which nobody sees in a fifth of a second;
    /// but the first picture of a new window isn't held up by room for a second copy of it.
    /// </summary>
    internal bool FadesInParts { get; set; }

    /// <summary>
    /// Its parts change together. Half of them new and half of them old would catch the eye more than a frame that takes longer.
    /// </summary>
    public bool ComesWhole { get; set; }

    /// <summary>A ghost of the widget is at the pointer; what stays behind is pale.</summary>
    internal bool IsCarried { get; set; }

    /// <summary>Nobody sees the widget yet, so its own motions wait.</summary>
    internal bool AwaitsPaint { get; set; }

    internal double LastDrawn { get; private set; }

    /// <summary>How often this widget painted itself: what stays the same must not be painted again.</summary>
    internal int PaintCount { get; private set; }

    /// <summary>Has the widget painted anew before the next picture.</summary>
    public void Invalidate()
    {
        _pictureStale = true;
        Moved();
    }

    /// <summary>The widget's own picture stays as it is, but not one that contains it.</summary>
    private void Moved()
    {
        for (var node = Parent; node is Widget widget; node = node.Parent)
        {
            if (widget.IsFlat)
                widget._pictureStale = true;
        }
    }

    private bool IsDrawnGrey => Grey || IsPending || !Enabled && !IsLeaving;

    private void SetPlace<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Moved();
    }

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Invalidate();
    }

    /// <summary>Whether the widget itself has a look; groups have none.</summary>
    protected virtual bool IsPainted => false;

    /// <summary>How finely <see cref="Paint"/> is kept, against the screen. What is large and soft is painted sooner with less.</summary>
    protected virtual float Detail => 1;

    /// <summary>How far shadows and outlines reach beyond the widget's edge.</summary>
    protected virtual float Bleed => 0;

    /// <summary>Whether what sticks out of the widget is cut off.</summary>
    protected virtual bool ClipsContent => false;

    /// <summary>Paints the widget's own look, from (0, 0) to its <see cref="Size"/>. The result is kept until it is invalidated.</summary>
    protected virtual void Paint(SKCanvas canvas) { }

    /// <summary>Paints over the children; only of a widget that <see cref="IsFlat"/>.</summary>
    protected virtual void PaintOver(SKCanvas canvas) { }

    internal virtual void Draw(UiPainter painter, SKMatrix matrix, bool grey = false)
    {
        if (!Active || Opacity <= 0.004f || Zoom == 0)
            return;
        matrix = Place(matrix);
        if (painter.IsOutside(matrix, Size))
            return;
        grey |= IsDrawnGrey;
        var opacity = IsCarried ? Opacity * 0.35f : Opacity;
        var (around, isWhole) = (painter.Opacity, painter.PaintsAll);
        painter.Opacity *= opacity;
        painter.PaintsAll |= ComesWhole;
        // Parts that overlap must fade as one.
        var layer = opacity < 1 && Children.Count > 0 && !IsFlat && !FadesInParts;
        if (layer)
            painter.BeginFade(Reach(matrix));
        if ((IsPainted || IsFlat) && Size is { Width: > 0, Height: > 0 })
        {
            if ((_pictureStale || _picture is null || _pictureScale != painter.Scale) && painter.MayPaint(Size, ref _refused))
                Repaint(painter);
            if (_picture is not null)
                painter.DrawPicture(_picture, _pictureOrigin, Detail, matrix, grey);
        }
        LastDrawn = Time.RealNow;
        if (Children.Count > 0 && !IsFlat)
        {
            if (ClipsContent)
                painter.BeginClip(matrix, Size);
            DrawChildren(painter, matrix, grey);
            if (ClipsContent)
                painter.EndClip();
        }
        if (layer)
            painter.EndFade();
        (painter.Opacity, painter.PaintsAll) = (around, isWhole);
    }

    private protected virtual void DrawChildren(UiPainter painter, SKMatrix matrix, bool grey)
    {
        for (var i = 0; i < Children.Count; i++)
        {
            if (Children[i] is Widget child)
                child.Draw(painter, matrix, grey);
        }
    }

    /// <summary>What the widget and all in it cover.</summary>
    private SKRect Reach(SKMatrix placed)
    {
        var reach = placed.MapRect(SKRect.Inflate(SKRect.Create(Size), Bleed, Bleed));
        foreach (var child in Children.OfType<Widget>().Where(c => c.Active))
            reach.Union(child.Reach(child.Place(placed)));
        return reach;
    }

    internal void ReleasePicture()
    {
        _picture?.Dispose();
        _picture = null;
    }

    private void Repaint(UiPainter painter)
    {
        if (_picture is null)
            painter.Keep(this);
        _picture?.Dispose();
        var scale = painter.Scale * Detail;
        var left = (int)MathF.Floor(-Bleed * scale);
        var size = new SKSizeI(
            (int)MathF.Ceiling((Size.Width + Bleed) * scale) - left,
            (int)MathF.Ceiling((Size.Height + Bleed) * scale) - left);
        // In memory, whatever the picture is drawn on: for small ones that beats changing the target on the graphics card,
        // which copies each one once.
        using var surface = painter.BeginPicture(size.Width, size.Height);
        var canvas = surface.Canvas;
        canvas.Clear();
        canvas.Translate(-left, -left);
        canvas.Scale(scale);
        try
        {
            if (IsFlat)
                PaintAll(canvas);
            else
                Paint(canvas);
        }
        catch (Exception e)
        {
            // One widget without a look is better than a game without an interface.
            Log.Error(e, ToString());
        }
        _picture = painter.Finish(surface);
        _pictureOrigin = new SKPointI(left, left);
        _pictureScale = painter.Scale;
        _pictureStale = false;
        _refused = null;
        PaintCount++;
    }

    private void PaintAll(SKCanvas canvas)
    {
        if (IsPainted)
            Paint(canvas);
        foreach (var child in Children.OfType<Widget>().Where(c => c.Active && c.Opacity > 0 && c.Zoom != 0))
        {
            var saved = canvas.Save();
            canvas.Concat(child.Place(SKMatrix.Identity));
            // The sign that lies over letters could not be told from them.
            float opacity = IsPending && !child.Floats ? child.Opacity * 0.25f : child.Opacity;
            if (opacity < 1 || child.IsDrawnGrey)
                UiPainter.BeginLayer(canvas, opacity, child.IsDrawnGrey);
            if (child.ClipsContent)
                canvas.ClipRect(SKRect.Create(child.Size));
            child.PaintAll(canvas);
            canvas.RestoreToCount(saved);
        }
        PaintOver(canvas);
    }

    private SKMatrix Place(SKMatrix matrix)
    {
        Translate(ref matrix, Bounds.Left + Offset.X, Bounds.Top + Offset.Y);
        if (Zoom == 1 && Turn == 0)
            return matrix;
        var (sin, cos) = MathF.SinCos(Turn * MathF.PI / 180);
        var (x, y) = (Size.Width * Pivot.X, Size.Height * Pivot.Y);
        Translate(ref matrix, x, y);
        matrix = matrix.PreConcat(new SKMatrix(cos * Zoom, -sin * Zoom, 0, sin * Zoom, cos * Zoom, 0, 0, 0, 1));
        Translate(ref matrix, -x, -y);
        return matrix;
    }

    private static void Translate(ref SKMatrix matrix, float x, float y)
    {
        matrix.TransX += matrix.ScaleX * x + matrix.SkewX * y;
        matrix.TransY += matrix.SkewY * x + matrix.ScaleY * y;
    }

    /// <summary>From the interface's units to the widget's own.</summary>
    public SKPoint ToLocal(SKPoint point) => FromParent(Parent is Widget parent ? parent.ToLocal(point) : point);

    /// <summary>From the widget's own units to those of the whole interface.</summary>
    public SKPoint ToScreen(SKPoint point)
    {
        var matrix = SKMatrix.Identity;
        var chain = new Stack<Widget>();
        for (Node? node = this; node is Widget widget; node = node.Parent)
            chain.Push(widget);
        foreach (var widget in chain)
            matrix = widget.Place(matrix);
        return matrix.MapPoint(point);
    }

    /// <summary>Where the widget is on the whole interface, in its units.</summary>
    public SKRect ScreenBounds
    {
        get
        {
            UiRoot.LayOut();
            var a = ToScreen(default);
            var b = ToScreen(new SKPoint(Size.Width, Size.Height));
            return new SKRect(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y));
        }
    }

    private protected SKPoint FromParent(SKPoint point)
    {
        point.Offset(-Bounds.Left - Offset.X, -Bounds.Top - Offset.Y);
        if ((Zoom == 1 && Turn == 0) || Zoom == 0)
            return point;
        var (sin, cos) = MathF.SinCos(-Turn * MathF.PI / 180);
        var (x, y) = (Size.Width * Pivot.X, Size.Height * Pivot.Y);
        var (dx, dy) = ((point.X - x) / Zoom, (point.Y - y) / Zoom);
        return new SKPoint(x + dx * cos - dy * sin, y + dx * sin + dy * cos);
    }
}
