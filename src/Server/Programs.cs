using Velmor.Rules.Records;

namespace Velmor.Server;

/// <summary>
/// The programs with which somebody plays at the same time, say at home and on his laptop: what one of them changes, the others
/// have to read before they can show it.
/// </summary>
/// <param name="since">When the player was read from the disk, in milliseconds. Of what was changed before, only who did so last is known.</param>
/// <param name="last">The program that did. It has missed nothing.</param>
internal sealed class Programs(long since = 0, Guid last = default)
{
    /// <summary>For what belongs to no place of its own.</summary>
    private const int Elsewhere = 0;

    private readonly long _since = since;
    private readonly Guid _last = last;
    private readonly Dictionary<int, (Guid Program, long Moment)> _changes = [];

    /// <summary>Of the last change or record. Whatever comes later has a higher number, also after the player was forgotten here for a while.</summary>
    private long _latest = since;

    /// <summary>
    /// Numbers a record that is read now. Each has a number of its own: a player is also changed by others and by time, and of two
    /// records that overtake each other on their way, his program must know the newer one.
    /// </summary>
    public long Read() => ++_latest;

    /// <param name="place">A building's or a ship's.</param>
    public void HaveChanged(SeenRecord program, int now, int place = Elsewhere)
    {
        _latest = Math.Max(_latest + 1, now * 1000L);
        _changes[place] = (program.Program, _latest);
    }

    /// <summary>Another one has changed something since this one read it, or may have.</summary>
    public bool IsBehind(SeenRecord program) => MayHaveMissed(program) || _changes.Keys.Any(place => IsBehind(program, place));

    /// <summary>What stands there is not what this one shows. Whoever acts there himself is told what he finds.</summary>
    public bool IsBehind(SeenRecord program, int place) => MayHaveMissed(program)
        || _changes.TryGetValue(place, out var change) && change.Program != program.Program && change.Moment > ReadBy(program);

    private bool MayHaveMissed(SeenRecord program) => ReadBy(program) < _since && program.Program != _last;

    /// <summary>Whoever has read what is still to come did so before the clock was set back.</summary>
    private long ReadBy(SeenRecord program) => program.Read <= _latest ? program.Read : 0;
}
