using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.World;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public sealed class MapFightTests
{
    private static readonly MapSaveElement[] s_loot = [new(3001, 250), new(3003, 20)];

    [Theory]
    [InlineData(FightResult.WON, 250, 250)]
    [InlineData(FightResult.LOST, 250, 0)]
    [InlineData(FightResult.WON, 300, 0)]
    public void Only_a_paid_attack_on_a_possible_enemy_earns_its_loot_and_once(FightResult result, int gold, int owed)
    {
        var village = new TestVillage();
        village.Player.MonsterStars = 3;
        MapFights.Spent(village.At(0), KingSoup.Id, KingSoup.ToScout);
        Assert.Throws<Refusal>(() => Sorties.Begin(village.At(0), "unpaid", 9701, 0));
        MapFights.Spent(village.At(0), KingSoup.Id, KingSoup.ToAttack);
        Sorties.Begin(village.At(0), "paid", 9701, 0);
        Assert.Throws<Refusal>(() => Sorties.Begin(village.At(0), "again", 9701, 0));
        var report = new FightReport(9701, 1, result, FightTypeEnum.MonsterFight);
        MapFights.Decided(village.At(0), report, [.. s_loot, new(EntityIds.Rubies, 500)]);
        Assert.Equal(0, Claims.Owed(village.At(0), EntityIds.Rubies));
        MapFights.Decided(village.At(0), report, [s_loot[0] with { value = gold }, s_loot[1]]);
        Assert.Equal((owed, 3), (Claims.Owed(village.At(0), 3001), village.Player.MonsterStars));
    }
}
