namespace Velmor.Server;

/// <summary>
/// Decides which action comes next; at each player there is one at a time. What somebody asks for waits for what he asked
/// before, and only then for others. What concerns nobody but himself goes before all that others want of him. So nobody can
/// keep somebody else from his answers, however much he asks for.
/// </summary>
internal sealed class TurnOrder
{
    private readonly Lock _gate = new();

    /// <summary>What each player has asked for behind the one that stands in line. Empty while there is no other.</summary>
    private readonly Dictionary<int, Queue<Place>> _asked = [];

    /// <summary>What stands in line for each player. The first has him.</summary>
    private readonly Dictionary<int, LinkedList<Place>> _lines = [];

    /// <param name="others">Whom the action concerns as well.</param>
    /// <returns>The place, once it is its turn. It ends when the place is given up.</returns>
    public Task<IDisposable> Enter(int player, params IEnumerable<int> others)
    {
        var place = new Place(this, [.. others.Prepend(player).Distinct()]);
        lock (_gate)
        {
            if (_asked.TryGetValue(player, out var before))
            {
                before.Enqueue(place);
            }
            else
            {
                _asked[player] = [];
                LineUp(place);
            }
        }
        return place.Turn.Task;
    }

    private void LineUp(Place place)
    {
        foreach (int player in place.Players)
        {
            if (!_lines.TryGetValue(player, out var line))
                _lines[player] = line = [];
            if (place.Players.Length > 1 || line.First is not { Value: var first })
            {
                line.AddLast(place);
            }
            else if (first.Waits == 0)
            {
                line.AddAfter(line.First, place);
            }
            else
            {
                line.AddFirst(place);
                first.Waits++;
            }
            if (line.First!.Value != place)
                place.Waits++;
        }
        place.BeginIfFree();
    }

    private void Leave(Place place)
    {
        lock (_gate)
        {
            foreach (int player in place.Players)
            {
                var line = _lines[player];
                line.RemoveFirst();
                if (line.First is not { Value: var next })
                {
                    _lines.Remove(player);
                    continue;
                }
                next.Waits--;
                next.BeginIfFree();
            }
            if (_asked[place.Players[0]].TryDequeue(out var own))
                LineUp(own);
            else
                _asked.Remove(place.Players[0]);
        }
    }

    private sealed class Place(TurnOrder order, int[] players) : IDisposable
    {
        /// <summary>Whoever has asked comes first.</summary>
        public int[] Players => players;

        /// <summary>In how many lines somebody stands before it.</summary>
        public int Waits { get; set; }

        public TaskCompletionSource<IDisposable> Turn { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public void BeginIfFree()
        {
            if (Waits == 0)
                Turn.SetResult(this);
        }

        public void Dispose() => order.Leave(this);
    }
}
