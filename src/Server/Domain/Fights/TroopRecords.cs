using Velmor.Rules.Fight;
using Velmor.Rules.Records;

namespace Velmor.Server.Domain;

/// <summary>How the player's troops have done in all fights; shown beside their strengths, and worth nothing else.</summary>
public static class TroopRecords
{
    public static void Count(Turn turn, IEnumerable<BulkUnitStats> fight, FightResult result)
    {
        foreach (var unit in fight.DistinctBy(unit => unit.id).Where(unit => turn.Content.Units.ContainsKey(unit.id)))
        {
            var units = turn.Player.Statistics.Units;
            var all = units.GetValueOrDefault(unit.id) ?? new BulkUnitStats { id = unit.id };
            units[unit.id] = new BulkUnitStats
            {
                id = unit.id,
                level = Math.Max(all.level, unit.level),
                match_won = all.match_won + (result == FightResult.WON ? 1 : 0),
                match_lost = all.match_lost + (result == FightResult.LOST ? 1 : 0),
                time_alive = Sum(all.time_alive, unit.time_alive),
                times_died = Sum(all.times_died, unit.times_died),
                times_spawned = Sum(all.times_spawned, unit.times_spawned),
                damage_dealt = Sum(all.damage_dealt, unit.damage_dealt),
                damage_taken = Sum(all.damage_taken, unit.damage_taken),
            };
        }
    }

    private static int Sum(int before, int now) => (int)Math.Min(int.MaxValue, (long)before + Math.Max(0, now));
}
