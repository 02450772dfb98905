using System.Numerics;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Rules.Fight;

/// <summary>
/// Where one side may put units: up to the line behind the last one that its units crossed. The area grows and falls
/// back with them.
/// </summary>
public sealed class DropZones(int side, DropLines lines, Navigation ways)
{
    private const int LastLine = 2;

    /// <summary>Index of the furthest line crossed by a unit of the side; 0 before any.</summary>
    public int LastTaken { get; private set; }

    /// <summary>The last line taken never falls back.</summary>
    public bool KeepsGround { get; set; }

    public void SetLastTaken(int line)
    {
        if (!KeepsGround || line >= LastTaken)
            LastTaken = line;
    }

    public bool IsLegal(Vector2 point) =>
        !IsPast(lines.Final, point) && (LastTaken >= LastLine || !IsPast(lines.Lines[LastTaken + 1], point));

    /// <summary>Whether a card may be dropped on a point of the ground.</summary>
    public bool AllowsDrop(Vector2 point, bool flies)
    {
        if (flies ? !ways.IsInside(point) : !ways.IsOpen(point))
            return false;
        bool isInFog = side == 0 ? point.X >= lines.FogFrom : point.X <= lines.FogFrom;
        return isInFog ? IsLegal(point) : side == 0 ? point.X < 0 : point.X > 0;
    }

    /// <summary>The furthest line that somebody at this place has crossed; 0 for none.</summary>
    public int LineBehind(Vector2 place)
    {
        int line = LastLine;
        while (line > 0 && !IsPast(lines.Lines[line], place))
            line--;
        return line;
    }

    internal void Follow(ReadOnlySpan<FightUnit> units)
    {
        int taken = KeepsGround ? LastTaken : 0;
        foreach (var unit in units)
        {
            if (unit.Side == side && !unit.Stats.IsKamikaze)
                taken = Math.Max(taken, LineBehind(unit.Ground));
        }
        LastTaken = taken;
    }

    private bool IsPast(Line line, Vector2 point)
    {
        float x = line.From.X + (line.To.X - line.From.X) * (point.Y - line.From.Y) / (line.To.Y - line.From.Y);
        return side == 0 ? point.X > x : point.X < x;
    }
}
