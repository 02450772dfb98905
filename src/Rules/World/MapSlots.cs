using Velmor.Rules.Fight;

namespace Velmor.Rules.World;

/// <summary>Where islands and reefs may lie: everywhere but on the ships' lanes, and rather about the middle.</summary>
public sealed class MapSlots
{
    public const int Rows = 13, Columns = 9;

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

    public (int Row, int Column) Draw(FightRandom random)
    {
        var slot = _pool[random.Below(_pool.Count)];
        Take(slot.Row, slot.Column);
        return slot;
    }
}
