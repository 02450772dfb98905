using Velmor.Rules.Records;

namespace Velmor.Server;

/// <summary>
/// The programs with which somebody plays at the same time, say at home and on his laptop: what one of them changes, the others
/// have to read before they can show it.
/// </summary>
/// <param name="before">Of the last change before the player was read from the disk. Of earlier ones, nothing is known.</param>
/// <param name="last">The program that made it, if it has missed nothing.</param>
/// <param name="now">In milliseconds.</param>
internal sealed class Programs(long before = 0, Guid last = default, long now = 0)
{
    /// <summary>For what belongs to no place of its own.</summary>
    private const int Elsewhere = 0;

    private readonly long _before = before;
    private readonly Guid _last = last;
    private readonly Dictionary<int, (Guid Program, long Moment)> _changes = [];

    /// <summary>Of the last change or record. Whatever comes later has a higher number, also after the player was forgotten here for a while.</summary>
    private long _latest = Math.Max(before, now);

    /// <summary>
    /// Numbers a record that is read now. Each has a number of its own: a player is also changed by others and by time, and of two
    /// records that overtake each other on their way, his program must know the newer one.
    /// </summary>
    public long Read() => ++_latest;

    /// <returns>
    /// The number of the change, and the program that has missed none before it: whoever acts before he has read what another one
    /// did still has to. While a game opens, it has read nothing yet, and misses nothing.
    /// </returns>
    public (Guid Program, long Moment) HaveChanged(SeenRecord program, int now) =>
        Note(Elsewhere, program.Read > 0 && IsBehind(program) ? default : program.Program, now);

    /// <param name="place">A building's or a ship's.</param>
    public void HaveChanged(SeenRecord program, int now, int place) => Note(place, program.Program, now);

    /// <summary>Another one has changed something since this one read it.</summary>
    public bool IsBehind(SeenRecord program) => HasMissed(program) || _changes.Keys.Any(place => IsBehind(program, place));

    /// <summary>What stands there is not what this one shows. Whoever acts there himself is told what he finds.</summary>
    public bool IsBehind(SeenRecord program, int place) => HasMissed(program)
        || _changes.TryGetValue(place, out var change) && change.Program != program.Program && change.Moment > ReadBy(program);

    private (Guid Program, long Moment) Note(int place, Guid program, int now)
    {
        _latest = Math.Max(_latest + 1, now * 1000L);
        return _changes[place] = (program, _latest);
    }

    private bool HasMissed(SeenRecord program) => ReadBy(program) < _before && program.Program != _last;

    /// <summary>Whoever has read what is still to come did so before the clock was set back and the server started anew.</summary>
    private long ReadBy(SeenRecord program) => program.Read <= _latest ? program.Read : _before;
}
