using Velmor.Rules.Fight;
using Velmor.Rules.World;

namespace Velmor.Server.Domain;

/// <summary>
/// Fights on the world map. The map is the player's own, so it is the client that knows what an enemy carried: that is owed
/// once for each attack that was paid for, which <see cref="Sorties"/> sees to, and only if such an enemy exists.
/// </summary>
public static class MapFights
{
    public static void Spent(Turn turn, int item, int amount)
    {
        if ((item, amount) == (KingSoup.Id, KingSoup.ToAttack))
            turn.Player.MapAttacks++;
    }

    public static void Decided(Turn turn, FightReport report, IReadOnlyCollection<MapSaveElement> loot)
    {
        if (report.Result != FightResult.WON || EnemyLoot.LevelOf(report.Type, report.Id, turn.Player.Level, loot) is not (> 0 and var level))
            return;
        if (report.Type == FightTypeEnum.MonsterFight)
            turn.Player.MonsterStars = Math.Max(turn.Player.MonsterStars, level);
        foreach (var reward in loot)
            Claims.Open(turn, "map", reward.id, reward.value);
    }
}
