using System.Numerics;

namespace Velmor.Rules.Fight.Arenas;

/// <summary>A gate: units walk to <paramref name="At"/> and strike it there.</summary>
/// <param name="Width">How wide the gate is drawn, along z.</param>
public sealed record GateSite(Vector2 At, float Width, string Style)
{
    /// <summary>The part of the gate that lies next to a place.</summary>
    public Vector2 SeenFrom(Vector2 place) => At with { Y = Math.Clamp(place.Y, At.Y - Width / 2, At.Y + Width / 2) };
}

/// <summary>
/// The lines of a side, each through two points. A side may drop up to the line behind the last one that its units
/// crossed, and never beyond the final one.
/// </summary>
/// <param name="FogFrom">Where the fog begins, as x. Before it, the side's own half is free.</param>
public sealed record DropLines(IReadOnlyList<Line> Lines, Line Final, float FogFrom);

public sealed record Line(Vector2 From, Vector2 To);

/// <summary>A rectangle of ground.</summary>
public sealed record Span2(float MinX, float MaxX, float MinZ, float MaxZ);

/// <summary>Water, lava or a chasm that crosses the whole arena along z; only bridges lead over it.</summary>
/// <param name="Course">Middle of the river, with rising z.</param>
public sealed record River(string Kind, float Width, IReadOnlyList<Vector2> Course);

/// <summary>A bridge along x.</summary>
/// <param name="Width">What can be walked on, along z.</param>
public sealed record Bridge(Vector2 At, float Length, float Width, string Style);

/// <summary>Something in the way of walking units: a convex outline.</summary>
public sealed record Obstacle(string Kind, IReadOnlyList<Vector2> Outline);

public sealed record Road(float Width, string Kind, IReadOnlyList<Vector2> Points);

/// <summary>Something to look at that stands in nobody's way.</summary>
public sealed record Decoration(string Kind, Vector2 At, float Size = 1, float Turn = 0);
