using Velmor.Rules.Fight;

namespace Velmor.Rules.World;

/// <summary>Where islands and reefs may lie: everywhere but on the ships' lanes, and rather about the middle.</summary>
public sealed class MapSlots
{
    public const int Rows = 13, Columns = 9;

    /// <summary>The corner before which the player's own island lies.</summary>
    public static readonly (int Row, int Column) Home = (0, 0);

    /// <summary>The corner over which the way home is offered: nobody could tap on an island there.</summary>
    public static readonly (int Row, int Column)[] BehindButtons = [(Rows - 1, 0), (Rows - 1, 1)];

    private const float Grouping = 30;

    /// <summary>Each slot as often as it should be drawn.</summary>
    private readonly List<(int Row, int Column)> _pool = [];

    public MapSlots()
    {
        for (int row = 0; row < Rows; row++)
        {
            for (int column = 0; column < Columns; column++)
            {
                if (LaneRows.Contains(row) || LaneColumns.Contains(column))
                    continue;
                float away = MathF.Max(1, MathF.Sqrt((row - 6) * (row - 6) + (column - 4) * (column - 4)));
                _pool.AddRange(Enumerable.Repeat((row, column), (int)MathF.Ceiling(Grouping / away)));
            }
        }
    }

    public static IReadOnlyList<int> LaneRows { get; } = [4, 8];

    public static IReadOnlyList<int> LaneColumns { get; } = [2, 6];

    public int Weight => _pool.Count;

    public void Take(int row, int column) => _pool.RemoveAll(slot => slot == (row, column));

    public (int Row, int Column) Draw(FightRandom random) => Draw(random, _pool);

    /// <summary>
    /// A slot with open water around it, so that no island covers another. Where the sea is crowded two may meet at their
    /// corners, never side by side: each takes five slots of 77 then, and there are 15 at most.
    /// </summary>
    public (int Row, int Column) DrawIsland(FightRandom random, IReadOnlyCollection<(int Row, int Column)> others)
    {
        var free = Away(static (rows, columns) => Math.Max(rows, columns) > 1);
        return Draw(random, free.Count > 0 ? free : Away(static (rows, columns) => rows + columns > 1));

        List<(int Row, int Column)> Away(Func<int, int, bool> isAway) =>
            [.. _pool.Where(slot => others.All(other => isAway(Math.Abs(slot.Row - other.Row), Math.Abs(slot.Column - other.Column))))];
    }

    private (int Row, int Column) Draw(FightRandom random, List<(int Row, int Column)> slots)
    {
        var slot = slots[random.Below(slots.Count)];
        Take(slot.Row, slot.Column);
        return slot;
    }
}
