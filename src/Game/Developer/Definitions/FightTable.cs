/*
 * Flattens fights into two forms that have to stay in step: Statement writes an INSERT with one
 * JSON row a fight, and Convert makes the record for the definition file. Both set the sequence
 * type and the same duration; the statement also names an arena, which ArenaOf picks by the
 * fight's id.
 */
using System.Text;
using Velmor.Engine;
using Velmor.Rules.Definitions;

namespace Velmor.Developer;

/// <summary>All fights in a plain form: untrained units that come one after another.</summary>
internal static class FightTable
{
    private const int Duration = 180;

    public static string Statement(IEnumerable<Fight_Conf> fights)
    {
        var text = new StringBuilder("--fight \nINSERT INTO public.fight(id, meta) VALUES");
        text.AppendJoin(',', fights.Select(static fight => $"\n({fight.id},{SqlText.Literal(DefinitionFile.Line(new
        {
            fight.id,
            units = fight.units.Select(static unit => new { unit.id, level = 0 }),
            spell = 0,
            ai_type = "sequence",
            arena = ArenaOf(fight.id),
            duration = Duration,
        }))})"));
        // An id that is already in the table gets its meta replaced, so the statement can be run
        // again.
        return text.Append("\nON CONFLICT(id) DO UPDATE SET meta = EXCLUDED.meta;").ToString();
    }

    /// <summary>
    /// Builds a new record and leaves the given one unchanged; whatever is not listed here, for the
    /// fight or its units, falls back to its default.
    /// </summary>
    public static Fight_Conf Convert(Fight_Conf fight) => new()
    {
        id = fight.id,
        leader = fight.leader,
        ai_type = "sequence",
        duration = Duration,
        energy_time = fight.energy_time,
        starting_energy = fight.starting_energy,
        units = [.. fight.units.Select(static unit => new ConfigUnit { id = unit.id, name = unit.name, time = unit.time, x = unit.x, z = unit.z })],
        fight_requirements = fight.fight_requirements,
        enemyHp = fight.enemyHp,
    };

    private static string ArenaOf(int fight)
    {
        // Ranges include both ends: 9550 gives Arena_OneBridge, while 9500 and 9600 lie between
        // ranges and reach the default, which logs the id but leaves the fight in the statement.
        switch (fight)
        {
            case >= 9501 and <= 9599 or >= 9701 and <= 9799:
                return "Arena_OneBridge";
            case >= 9401 and <= 9499:
                return "Arena_Arena";
            case >= 9601 and <= 9699:
                return "Arena_UndergroundOne";
            case >= 9801 and <= 9899:
                return "Arena_UndergroundTwo";
            default:
                Log.Error($"aaaaa: {fight}");
                return "";
        }
    }
}
