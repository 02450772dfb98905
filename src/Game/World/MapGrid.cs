using System.Numerics;
using Velmor.Rules.World;

namespace Velmor.World;

/// <summary>Where the slots of the map lie in the scene. The whole grid is turned a little, so that nobody sees it.</summary>
internal static class MapGrid
{
    public const float Angle = -9;

    /// <summary>Between neighbouring slots.</summary>
    public const float Spacing = 4.45f;

    /// <summary>Ships that leave the sea on one side come back on the other.</summary>
    public static readonly Vector2 Reach = new(MapSlots.Rows * Spacing / 2 + 1.5f, MapSlots.Columns * Spacing / 2 + 1.5f);

    /// <summary>Within the grid's own node.</summary>
    public static Vector3 PlaceOf(int row, int column) => new((row - (MapSlots.Rows - 1) / 2f) * Spacing, 0, ((MapSlots.Columns - 1) / 2f - column) * Spacing);

    /// <summary>A way on the grid as it runs in the scene.</summary>
    public static Vector3 ToScene(Vector3 way) => Vector3.Transform(way, Quaternion.CreateFromAxisAngle(Vector3.UnitY, Angle * MathF.PI / 180));

    public static Vector3 Along(MoveDirection direction) => direction switch
    {
        MoveDirection.left => -Vector3.UnitX,
        MoveDirection.right => Vector3.UnitX,
        MoveDirection.up => -Vector3.UnitZ,
        MoveDirection.down => Vector3.UnitZ,
        _ => default,
    };
}
