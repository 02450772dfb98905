/*
 * Tells where a unit can stand and which point it should head for next. The constructor turns an
 * arena's rivers and obstacles into convex blocked areas, gathers way points around them and at
 * the bridge ends, and works out the shortest ways of each lane in advance. NextPoint tries the
 * straight line first and asks a Lane only when something blocks it; the answer is just the next
 * stop, so it must be asked for again on the way. Queries change nothing here. The Y of each
 * Vector2 is the ground's z.
 */
using System.Numerics;

namespace Velmor.Rules.Fight.Arenas;

/// <summary>
/// The ways of walking units. Arenas are open ground with a few things in the way, so units go straight where they can
/// and else along way points: corners of obstacles, and lanes over the bridges. The lanes spread a crowd over a
/// bridge's width, where shortest ways would squeeze everybody along one rail.
/// </summary>
public sealed class Navigation
{
    public const int Lanes = 3;

    /// <summary>
    /// Must stay below the stand and corner margins: points kept at those distances then count as
    /// open, and a line between two neighbouring corner points of one obstacle is not blocked by
    /// it.
    /// </summary>
    private const float SightMargin = 0.35f;
    private const float StandMargin = 0.4f;
    private const float CornerMargin = 0.6f;
    private const float BorderMargin = 0.4f;

    /// <summary>Extra length that a corner counts, so that bridges are crossed in lanes.</summary>
    private const float CornerToll = 3;
    private const float Reached = 0.3f;

    private readonly float _halfLength;
    private readonly float _halfDepth;
    private readonly ConvexArea[] _blocked;
    private readonly Lane[] _lanes = new Lane[Lanes];

    public Navigation(Arena arena)
    {
        _halfLength = arena.HalfLength - BorderMargin;
        _halfDepth = arena.HalfDepth - BorderMargin;
        // Filled before the way points are made, because IsOpen and the Lane constructor test
        // against it.
        _blocked = [.. arena.Rivers.SelectMany(river => Pieces(river, arena)), .. arena.Obstacles.Select(o => new ConvexArea(o.Outline))];

        List<Vector2> corners = [];
        foreach (var area in _blocked)
        {
            for (int i = 0; i < area.Corners.Count; i++)
            {
                var corner = area.CornerOutside(i, CornerMargin);
                if (IsOpen(corner))
                    corners.Add(corner);
            }
        }
        for (int lane = 0; lane < Lanes; lane++)
        {
            List<Vector2> points = [.. corners];
            foreach (var bridge in arena.Bridges)
            {
                // Lanes 0, 1 and 2 lie at -1, 0 and 1 times the offset; on a bridge 3 wide that is
                // (1.5 - 0.7) * 0.9 = 0.72. At a width of 1.4 or less all three run along the
                // middle.
                float aside = (lane - 1) * MathF.Max(0, bridge.Width / 2 - 0.7f) * 0.9f;
                foreach (float end in (ReadOnlySpan<float>)[-1, 1])
                {
                    var point = bridge.At + new Vector2(end * (bridge.Length / 2 + 0.4f), aside);
                    if (IsOpen(point))
                        points.Add(point);
                }
            }
            // The shared corners stand first in the array, so their count alone tells which points
            // pay the toll.
            _lanes[lane] = new([.. points], corners.Count, this);
        }
    }

    public bool IsInside(Vector2 point) => MathF.Abs(point.X) <= _halfLength && MathF.Abs(point.Y) <= _halfDepth;

    /// <summary>Whether a unit can stand on a point.</summary>
    public bool IsOpen(Vector2 point)
    {
        if (!IsInside(point))
            return false;
        foreach (var area in _blocked)
        {
            if (area.Contains(point, SightMargin))
                return false;
        }
        return true;
    }

    public Vector2 KeepInside(Vector2 point) =>
        new(Math.Clamp(point.X, -_halfLength, _halfLength), Math.Clamp(point.Y, -_halfDepth, _halfDepth));

    /// <summary>The point itself, or the nearest shore when it lies in something.</summary>
    public Vector2 Nearest(Vector2 point)
    {
        point = KeepInside(point);
        // Leaving one area can put the point into another, so the pass repeats until nothing moves
        // it. After four passes the point is returned as it stands.
        for (int tries = 0; tries < 4; tries++)
        {
            bool moved = false;
            foreach (var area in _blocked)
            {
                if (!area.Contains(point, StandMargin))
                    continue;
                point = KeepInside(area.PushOut(point, StandMargin + 0.001f));
                moved = true;
            }
            if (!moved)
                break;
        }
        return point;
    }

    public bool IsStraight(Vector2 from, Vector2 to)
    {
        foreach (var area in _blocked)
        {
            if (area.Blocks(from, to, SightMargin))
                return false;
        }
        return true;
    }

    /// <summary>The point to walk to next on the way to a goal; the goal itself when nothing is between.</summary>
    public Vector2 NextPoint(Vector2 from, Vector2 goal, int lane) =>
        IsStraight(from, goal) ? goal : _lanes[lane].NextPoint(from, goal, this);

    /// <summary>The river without its bridges, as convex pieces.</summary>
    private static IEnumerable<ConvexArea> Pieces(River river, Arena arena)
    {
        var bridges = arena.Bridges.Where(b => MathF.Abs(b.At.X - MiddleAt(river, b.At.Y).X) < b.Length / 2).ToList();
        // A course from z -10 to 10 with a bridge 4 wide at z 0 is cut at -10, -2, 2 and 10. The
        // strip from -2 to 2 stays open, the other two become areas.
        var cuts = bridges.SelectMany(b => new[] { b.At.Y - b.Width / 2, b.At.Y + b.Width / 2 })
            .Concat(river.Course.Select(point => point.Y))
            .Distinct().Order().ToList();
        var half = new Vector2(river.Width / 2, 0);
        bool IsBridged(float z) => bridges.Any(b => MathF.Abs(b.At.Y - z) < b.Width / 2);
        for (int i = 0; i + 1 < cuts.Count; i++)
        {
            float from = cuts[i], to = cuts[i + 1];
            if (to - from < 0.01f || IsBridged((from + to) / 2))
                continue;
            Vector2 near = MiddleAt(river, from), far = MiddleAt(river, to);
            // The flags follow the edges in corner order: near end, one bank, far end, other bank.
            // An end is a shore only where a bridge adjoins it; otherwise PushOut could move a
            // unit into the next piece of water.
            yield return new([near - half, near + half, far + half, far - half],
                [IsBridged(from - 0.01f), true, IsBridged(to + 0.01f), true]);
        }
    }

    private static Vector2 MiddleAt(River river, float z)
    {
        // Relies on rising z to find the stretch. A z outside the course extends its first or last
        // stretch; between (0, -10) and (4, 10), z 0 gives x 2.
        for (int i = 1; i < river.Course.Count; i++)
        {
            Vector2 before = river.Course[i - 1], after = river.Course[i];
            if (z <= after.Y || i == river.Course.Count - 1)
                return new(before.X + (after.X - before.X) * (z - before.Y) / (after.Y - before.Y), z);
        }
        return new(river.Course[0].X, z);
    }

    /// <summary>The way points of one lane with the shortest ways between all of them.</summary>
    private sealed class Lane
    {
        private readonly Vector2[] _points;
        private readonly int _corners;
        /// <summary>
        /// Row i, column j stands at i * count + j. A length includes the toll of the point arrived
        /// at, not of the one left, so no toll counts twice.
        /// </summary>
        private readonly float[] _lengths;
        private readonly int[] _nextOnWay;

        public Lane(Vector2[] points, int corners, Navigation ways)
        {
            _points = points;
            _corners = corners;
            int count = points.Length;
            _lengths = new float[count * count];
            _nextOnWay = new int[count * count];
            for (int i = 0; i < count; i++)
            {
                for (int j = 0; j < count; j++)
                {
                    _lengths[i * count + j] = i == j ? 0
                        : ways.IsStraight(points[i], points[j]) ? Vector2.Distance(points[i], points[j]) + Toll(j)
                        : float.PositiveInfinity;
                    _nextOnWay[i * count + j] = j;
                }
            }
            // Floyd-Warshall: the point passed over must be the outermost loop, or some shortest
            // ways are missed. Pairs without a way stay infinite, as an infinite sum is never
            // smaller.
            for (int over = 0; over < count; over++)
            {
                for (int i = 0; i < count; i++)
                {
                    for (int j = 0; j < count; j++)
                    {
                        float length = _lengths[i * count + over] + _lengths[over * count + j];
                        if (length < _lengths[i * count + j])
                        {
                            _lengths[i * count + j] = length;
                            _nextOnWay[i * count + j] = _nextOnWay[i * count + over];
                        }
                    }
                }
            }
        }

        public Vector2 NextPoint(Vector2 from, Vector2 goal, Navigation ways)
        {
            int count = _points.Length;
            Span<float> toGoal = stackalloc float[count];
            for (int i = 0; i < count; i++)
                toGoal[i] = ways.IsStraight(_points[i], goal) ? Vector2.Distance(_points[i], goal) : float.PositiveInfinity;

            float shortest = float.PositiveInfinity;
            var next = goal;
            for (int first = 0; first < count; first++)
            {
                float start = Vector2.Distance(from, _points[first]) + Toll(first);
                // The rest of a way cannot be negative, so a start no shorter than the best way is
                // dropped before the sight test.
                if (start >= shortest || !ways.IsStraight(from, _points[first]))
                    continue;
                bool isHere = Vector2.DistanceSquared(from, _points[first]) < Reached * Reached;
                for (int last = 0; last < count; last++)
                {
                    float length = start + _lengths[first * count + last] + toGoal[last];
                    if (length >= shortest)
                        continue;
                    shortest = length;
                    // A unit already at the first point is sent on to the one after it, or to the
                    // goal if that point is also the last; otherwise it would be told to stay.
                    next = !isHere ? _points[first] : first == last ? goal : _points[_nextOnWay[first * count + last]];
                }
            }
            return next;
        }

        /// <summary>
        /// A way of 10 past one corner counts as 13 and loses to one of 12 over bridge points
        /// alone.
        /// </summary>
        private float Toll(int point) => point < _corners ? CornerToll : 0;
    }
}
