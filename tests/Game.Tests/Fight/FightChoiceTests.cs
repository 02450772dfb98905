using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Fight;
using Velmor.Gallery;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Players;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Zurazar;

namespace Velmor.Game.Tests.Fight;

public sealed class FightChoiceTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("velmor-fight").FullName;

    public FightChoiceTests()
    {
        _ = ContentFolder.Game;
        GameLoop.Reset();
        DataFolder.Open(_folder);
        FightGallery.UseOwnContent();
        SceneManager.Register(FightScene.Name, FightScene.Build, FightScene.Prepare);
    }

    public void Dispose()
    {
        GameLoop.Reset();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void A_custom_fight_is_fought_as_it_was_put_together_and_counts_for_nothing()
    {
        var opponent = new CustomFight { Type = AiType.CyclicSequence, Enemies = [(6110, 2, 1)] };
        PhSelectFight.PrepareCustomFight(opponent, [6101, 6104, 6105, 6102], [3, 4, 5, 6], arena: 6, spell: 6005);
        Assert.True(GameLoop.StepUntil(() => Ph_SinglePlayerMatchController.instance?.matchstarted == true));
        var battle = Ph_SinglePlayerMatchController.instance!.Battle!;
        Assert.Equal(("Arena_PirateAttack", 6005, 6), (battle.Arena.Name, battle.Side(0).Spell!.id, battle.Side(0).Deck!.Levels[6102]));
        Assert.Equal([(6110, 2)], battle.Setup.Opponent!.Units);
        Assert.Equal("CUSTOM FIGHT", OpponentLook.Of(battle.Setup).Name);
        battle.HitGate(1, 100_000);
        GameLoop.Step();
        Assert.Equal(FightResult.WON, battle.Result);
        Assert.Empty(FightOutcomes.Own);
    }

    [Theory]
    [InlineData(1, 3)]
    [InlineData(2, 2)]
    [InlineData(3, 5)]
    [InlineData(9601, 9601)]
    public void The_island_and_the_fight_mean_the_same_by_different_numbers(int ofIsland, int ofFight)
    {
        FightOver.fightID = ofIsland;
        Assert.Equal((ofIsland, ofFight, ofFight), (SinglePlayerConnect.fightId, PhSelectFight.spFightId, UnlockIsland.lastFightId));
        PhSelectFight.spFightId = FightOver.NoFight;
        Assert.Equal((FightOver.NoFight, 0), (FightOver.fightID, SinglePlayerConnect.fightId));
    }

    [Theory]
    [InlineData(5, "Coco Pirate")]
    [InlineData(9401, "General Green")]
    [InlineData(9506, "EnemyBase")]
    [InlineData(9603, "UNDERGROUND 3")]
    [InlineData(9812, "CRISP BREAD UNDERGROUND 12")]
    public void Opponents_have_the_names_of_their_fights(int fight, string name)
    {
        var definitions = new FightDefinitions(Vars.MetaUnitsD, Vars.MetaSpellsD, Vars.MetaFightD);
        var setup = FightPlanner.Plan(new() { FightId = fight }, definitions, new(1));
        Assert.Equal(name, OpponentLook.Of(setup).Name);
    }

    [Fact]
    public void Lane_fights_below_the_island_number_one_crew() =>
        Assert.Equal($"{Vars.read_lok("custom_fight_title_9601")} 5", LaneOpponent.Of(9605, []).Name);

    [Fact]
    public void An_easy_opponent_leaves_every_second_place_empty()
    {
        var (units, spells) = ComputerDecks.For(LaneFightKinds.Arena, isEasy: true);
        Assert.Equal([true, false, true, false, true, false, true, false], units.Select(static unit => unit != 0));
        Assert.Equal(2, spells.Distinct().Count());
    }

    [Theory]
    [InlineData(9701, 1)]
    [InlineData(9780, 4)]
    [InlineData(9799, 5)]
    [InlineData(9800, -1)]
    public void Monsters_grow_stronger_with_their_number(int fight, int difficulty) =>
        Assert.Equal(difficulty, FightOver.MonsterIslandDificultyByFightId(fight));
}
