using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>What the pointer carries or pulls.</summary>
internal static partial class UiInput
{
    public static void DrawDragged(UiPainter painter, SKMatrix matrix)
    {
        foreach (var press in s_presses.Values)
        {
            if (!press.CarriesGhost || press.Dragged is not { } widget || widget.Drag?.ShowsGhost?.Invoke(press.Now) == false)
                continue;
            var (offset, opacity, zoom) = (widget.Offset, widget.Opacity, widget.Zoom);
            widget.IsCarried = false;
            widget.Offset = new SKPoint(press.Now.X - press.Grip.X - widget.Bounds.Left, press.Now.Y - press.Grip.Y - widget.Bounds.Top);
            (widget.Opacity, widget.Zoom) = (0.92f, 1.08f);
            widget.Draw(painter, matrix);
            (widget.Offset, widget.Opacity, widget.Zoom) = (offset, opacity, zoom);
            widget.IsCarried = true;
        }
    }

    private static void BeginDrag(Press press)
    {
        var movement = press.Now - press.Start;
        foreach (var widget in Upwards(press.Hit))
        {
            if (!widget.IsUsable)
                continue;
            if (widget.BeginDrag(widget.ToLocal(press.Start), movement))
            {
                press.Dragged = widget;
            }
            else if (widget.Drag is { } drag && drag.MayStart?.Invoke() != false)
            {
                press.Dragged = widget;
                press.CarriesGhost = widget.IsCarried = true;
                press.Grip = widget.ToLocal(press.Start);
                drag.Started?.Invoke();
            }
            if (press.Dragged is null)
                continue;
            press.Target?.SetPressed(false);
            press.Target = null;
            return;
        }
    }

    private static void EndCarry(Press press)
    {
        // A window that has opened meanwhile covers what was aimed at.
        if (Modals.Top is { } window && !press.Dragged!.IsWithin(window))
        {
            Cancel(press);
            return;
        }
        var source = press.Dragged!.Drag!;
        press.Dragged.IsCarried = false;
        var hit = HitAt(press.Now);
        var target = Upwards(hit).FirstOrDefault(w => w.Drop?.Accepts(source.Payload) == true && w.IsUsable);
        target?.Drop!.Dropped(source.Payload);
        source.Ended?.Invoke(press.Now, target ?? hit);
    }

    private static void Cancel(Press press)
    {
        press.Target?.SetPressed(false);
        if (press.Dragged is { } widget)
            widget.IsCarried = false;
        if (press.CarriesGhost)
            press.Dragged?.Drag?.Ended?.Invoke(press.Start, press.Dragged);
        else
            press.Dragged?.EndDrag(press.Dragged.ToLocal(press.Now));
    }
}
