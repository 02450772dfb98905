using Velmor.Server.Storage;

namespace Velmor.Server;

/// <summary>
/// The programs with which somebody plays at the same time, say at home and on his laptop: what one of them changes, the others
/// have to read before they can show it.
/// </summary>
internal sealed class Programs
{
    /// <summary>Nobody plays with as many. Those that have ended are forgotten with the others.</summary>
    private const int Most = 20;

    private readonly Dictionary<Session, bool> _areBehind = [];

    /// <summary>Another one has changed something that this one has not read yet.</summary>
    public bool IsBehind(Session program)
    {
        if (_areBehind.Count >= Most && !_areBehind.ContainsKey(program))
            _areBehind.Clear();
        _areBehind.TryAdd(program, false);
        return _areBehind[program];
    }

    public void HaveRead(Session program) => _areBehind[program] = false;

    public void HaveChanged(Session program)
    {
        foreach (var other in _areBehind.Keys.Where(other => other != program).ToArray())
            _areBehind[other] = true;
    }
}
