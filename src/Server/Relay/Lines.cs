using Velmor.Server.Storage;

namespace Velmor.Server.Relay;

/// <summary>Who is connected to the relay.</summary>
internal sealed class Lines
{
    /// <summary>Of one player: for the game and a fight, and for old ones that are not known to be broken yet.</summary>
    private const int Most = 10;

    private readonly Dictionary<int, List<Visitor>> _visitors = [];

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
}
