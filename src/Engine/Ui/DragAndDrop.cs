using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>What happens when a widget is dragged: a ghost of it follows the pointer.</summary>
public sealed class DragSource
{
    /// <summary>What is carried; targets decide by it.</summary>
    public object? Payload { get; init; }

    /// <summary>Asked when the pointer starts to move.</summary>
    public Func<bool>? MayStart { get; init; }

    public Action? Started { get; init; }

    /// <summary>The pointer's place on the interface, at each movement.</summary>
    public Action<SKPoint>? Moved { get; init; }

    /// <summary>Released: where, and on which widget; no widget means the world.</summary>
    public Action<SKPoint, Widget?>? Ended { get; init; }

    /// <summary>Whether a ghost is drawn at this point: the game may show the thing itself in the world instead.</summary>
    public Func<SKPoint, bool>? ShowsGhost { get; init; }
}

/// <summary>What can be dropped on a widget, and what that does.</summary>
public sealed class DropTarget
{
    public required Func<object?, bool> Accepts { get; init; }
    public required Action<object?> Dropped { get; init; }
}
