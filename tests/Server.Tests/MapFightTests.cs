using Velmor.Rules.Fight;
using Velmor.Rules.World;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public sealed class MapFightTests
{
    private static readonly MapSaveElement[] s_loot = [new(3001, 250), new(3003, 20)];

    [Theory]
    [InlineData(true, FightResult.WON, 250, 250)]
    [InlineData(true, FightResult.LOST, 250, 0)]
    [InlineData(true, FightResult.WON, 300, 0)]
    [InlineData(false, FightResult.WON, 250, 0)]
    public void Only_a_paid_attack_on_a_possible_enemy_earns_its_loot_and_once(bool isPaid, FightResult result, int gold, int owed)
    {
        var village = new TestVillage();
        if (isPaid)
            MapFights.Spent(village.At(0), KingSoup.Id, KingSoup.ToAttack);
        MapFights.Spent(village.At(0), KingSoup.Id, KingSoup.ToScout);
        var report = new FightReport(9701, 1, result, FightTypeEnum.MonsterFight);
        for (int i = 0; i < 2; i++)
            MapFights.Decided(village.At(0), report, [s_loot[0] with { value = gold }, s_loot[1]]);
        Assert.Equal(owed, Claims.Owed(village.At(0), 3001));
    }
}
