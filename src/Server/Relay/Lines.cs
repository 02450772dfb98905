using Velmor.Server.Storage;

namespace Velmor.Server.Relay;

/// <summary>Who is connected to the relay. All lines share the memory for what waits until somebody reads it.</summary>
/// <param name="mostWaiting">In bytes, on all lines together.</param>
internal sealed class Lines(long mostWaiting)
{
    /// <summary>
    /// Of one player: for the game and a fight, and for old ones that are not known to be broken yet. Those who share an address
    /// share its places at the door as well.
    /// </summary>
    private const int Most = 5;

    private readonly Dictionary<int, List<Visitor>> _visitors = [];

    /// <summary>Lines that were ended count until they have let go of it.</summary>
    private long _waiting;

    /// <summary>Where somebody has too many lines, the oldest is ended: it is the likeliest to be forgotten.</summary>
    public void Add(Visitor visitor)
    {
        Visitor? oldest = null;
        lock (_visitors)
        {
            if (!_visitors.TryGetValue(visitor.Player, out var lines))
                _visitors[visitor.Player] = lines = [];
            lines.Add(visitor);
            if (lines.Count > Most)
            {
                oldest = lines[0];
                lines.RemoveAt(0);
            }
        }
        oldest?.Drop();
    }

    public void Remove(Visitor visitor)
    {
        lock (_visitors)
        {
            if (_visitors.TryGetValue(visitor.Player, out var lines) && lines.Remove(visitor) && lines.Count == 0)
                _visitors.Remove(visitor.Player);
        }
    }

    /// <summary>
    /// More waits now, or less. Where it is too much for all together, whoever lets most wait loses a line: with many of them he
    /// crowds out nobody but himself, wherever he comes from.
    /// </summary>
    public void Count(int bytes)
    {
        if (Interlocked.Add(ref _waiting, bytes) <= mostWaiting || bytes < 0)
            return;
        Visitor? deafest = null;
        lock (_visitors)
        {
            if (_visitors.Values.Sum(WaitingOn) > mostWaiting)
                deafest = _visitors.Values.MaxBy(WaitingOn)!.MaxBy(static visitor => visitor.Waiting);
        }
        if (deafest is null)
            return;
        Remove(deafest);
        deafest.Drop();
    }

    /// <summary>Whoever opened a line with this session may be somebody whom the player wants to be rid of.</summary>
    public void End(Session session)
    {
        List<Visitor> ended = [];
        lock (_visitors)
        {
            if (_visitors.TryGetValue(session.Player, out var lines))
                ended = lines.FindAll(visitor => visitor.Session == session);
        }
        ended.ForEach(static visitor => visitor.Drop());
    }

    private static long WaitingOn(List<Visitor> lines) => lines.Sum(static visitor => (long)visitor.Waiting);
}
