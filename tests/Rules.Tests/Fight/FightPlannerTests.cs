/*
 * Checks how FightPlanner turns a request into a FightSetup: the kind of fight, its arena, its
 * length, both decks and the computer opponent. Plan feeds it only the fights that a test writes,
 * with no units or spells, so the expected values come from the request, those fights or the
 * planner's own defaults. The last test goes further and plays a duel set up by DuelRules to its
 * end.
 */
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.Fight.Duels;

namespace Velmor.Rules.Tests.Fight;

public class FightPlannerTests
{
    private static readonly List<string> s_log = [];

    /// <summary>
    /// Every request gets the card levels 1, 2 and 3, whatever it said itself. The fixed seed
    /// repeats any draw. Two fights with the same id would throw in ToDictionary.
    /// </summary>
    private static FightSetup Plan(FightRequest request, params Fight_Conf[] fights) => FightPlanner.Plan(request with { CardLevels = [1, 2, 3] },
        new(new Dictionary<int, Unit_Conf>(), new Dictionary<int, Spell_Conf>(), fights.ToDictionary(fight => fight.id)), new(1), s_log.Add);

    [Theory]
    [InlineData(0, FightTypeEnum.Arena, "Arena_Arena", false)]
    [InlineData(1, FightTypeEnum.Arena, "Arena_Arena", false)]
    [InlineData(2, FightTypeEnum.AttackOnShip, "Arena_ShipAttack", true)]
    [InlineData(3, FightTypeEnum.AttackOnVillage, "Arena_BaseAttack", true)]
    [InlineData(4, FightTypeEnum.FriendlyFight, "Arena_BaseAttack", true)]
    [InlineData(5, FightTypeEnum.PirateAttack, "Arena_ShipAttack", true)]
    [InlineData(9401, FightTypeEnum.Arena, "Arena_Arena", true)]
    [InlineData(9500, FightTypeEnum.Arena, "Arena_Arena", false)]
    [InlineData(9501, FightTypeEnum.TutorialOne, "Arena_TutorialOne", true)]
    [InlineData(9502, FightTypeEnum.UnlockIsland, "Arena_OneBridge", true)]
    [InlineData(9699, FightTypeEnum.UndergroundOne, "Arena_UndergroundOne", true)]
    [InlineData(9701, FightTypeEnum.MonsterFight, "Arena_OneBridge", true)]
    [InlineData(9801, FightTypeEnum.UndergroundTwo, "Arena_UndergroundTwo", true)]
    public void Fight_id_gives_kind_arena_and_start(int id, FightTypeEnum type, string arena, bool waits)
    {
        var setup = Plan(new() { FightId = id });
        // The arena depends on the kind and, for some, on the id: 9502 and 9701 differ in kind but
        // share Arena_OneBridge.
        Assert.Equal((type, arena, waits), (setup.Type, ArenaNames.For(setup.Type, id), setup.WaitsForPlayer));
        // No fight is defined here, so 900 is the length used when nothing else sets one.
        Assert.Equal(900, setup.Duration);
    }

    [Fact]
    public void Authored_fights_set_time_gate_and_opponent()
    {
        var fight = new Fight_Conf
        {
            id = 9502,
            ai_type = "sequence",
            duration = 120,
            enemyHp = 900,
            starting_energy = 7,
            units = [new() { id = 6101, level = 2, amount = 2 }, new() { id = 6104 }, new() { id = 6101, amount = 3 }],
        };
        // Zeros are empty places in the deck; the three cards between them move together.
        var setup = Plan(new() { FightId = 9502, Cards = [6101, 0, 6104, 0, 0, 6110, 0, 0] }, fight);
        Assert.Equal((120, 900, 7, 2000), (setup.Duration, setup.RightGateHp, setup.RightEnergy, setup.LeftGateHp));
        Assert.Equal([6101, 6104, 6110], setup.LeftDeck!.Kinds);
        Assert.Equal(AiType.CyclicSequence, setup.Opponent!.Type);
        Assert.Equal([(6101, 2), (6104, 0), (6101, 0)], setup.Opponent.Units);
        // Amounts of the same kind add up, 2 and 3 to 5, while the list of units keeps both
        // entries. 6104 names no amount and gets no limit.
        Assert.Equal([new(6101, 5)], setup.Opponent.Limits);

        fight.ai_type = "deck";
        // A deck may hold each kind once, and 6101 stands at 0 and 2. As a sequence, the same list
        // was fine.
        Assert.Equal("Fight #9502: Deck duplicates detected on unit indexes 0 and 2",
            Assert.Throws<FightException>(() => Plan(new() { FightId = 9502 }, fight)).Message);
        // The spelling counts: with a capital letter the type is not known and the fight has no
        // opponent.
        fight.ai_type = "Deck";
        Assert.Null(Plan(new() { FightId = 9502 }, fight).Opponent);
    }

    [Fact]
    public void Who_has_fewer_kinds_than_a_hand_needs_gets_recruits()
    {
        var deck = Plan(new() { FightId = 9502, Cards = [6104, 0, 0] }).LeftDeck!;
        Assert.Equal([6104, 6101, 6105], deck.Kinds);
        // The levels belong to the player's own cards. The recruits 6101 and 6105 get level 0
        // although the request lists 2 and 3.
        Assert.Equal([1, 0, 0], deck.Levels);
    }

    [Fact]
    public void Editor_fights_limit_only_counted_units()
    {
        var custom = new CustomFight
        {
            Type = AiType.CyclicSequence,
            Enemies = [(6101, 0, 2), (6104, 0, 999), (6101, 0, 3), (6110, 0, 0)],
            Duration = 30,
            Reaction = (1, 2),
        };
        var setup = Plan(new() { FightId = 6, Type = FightTypeEnum.CustomFight, Custom = custom });
        // 6101 is counted twice, 2 and 3, and gets 5. The amounts 999 and 0 set no limit.
        Assert.Equal([new(6101, 5)], setup.Opponent!.Limits);
        Assert.Equal((30, 1, 2), (setup.Duration, setup.Opponent.MinReaction, setup.Opponent.MaxReaction));
        Assert.Equal("Arena_PirateAttack", ArenaNames.For(setup.Type, setup.FightId));
        // The editor cannot choose the tutorial's opponent; the plan then has none.
        Assert.Null(Plan(new() { FightId = 6, Type = FightTypeEnum.CustomFight, Custom = custom with { Type = AiType.Tutorial } }).Opponent);
    }

    [Fact]
    public void Pirates_play_their_deck_in_order_when_it_is_counted()
    {
        var request = new FightRequest { FightId = 5, EnemyUnits = [(6101, 1), (6102, 1), (6104, 1)], PlayerLevel = 4 };
        Assert.Equal(AiType.Deck, Plan(request).Opponent!.Type);
        // The same three units become a sequence as soon as one of them is limited.
        Assert.Equal(AiType.CyclicSequence, Plan(request with { EnemyLimits = new Dictionary<int, int> { [6101] = 2 } }).Opponent!.Type);
        // In a tutorial fight the three requested units do not decide the deck: the opponent has
        // eight, at levels up to 3 for a player of level 4.
        var bot = Plan(request with { TutorialMode = true, TutorialFight = 3 }).Opponent!;
        Assert.Equal(8, bot.Units.Count);
        Assert.All(bot.Units, unit => Assert.InRange(unit.Level, 0, 3));
    }

    [Fact]
    public void Players_fight_each_other_by_the_same_rules()
    {
        // Only the right deck is raised to level 3, which tips a fight of the same soldiers from
        // mirrored places.
        var setup = DuelRules.Setup(new(1, [6104, 6105, 6106], -1), new(2, [6104, 6105, 6106], -1)) with { RightDeck = new([6104, 6105, 6106], [3, 3, 3]) };
        var fight = new TestFight(setup, [TestFight.Soldier(change: TestFight.Walks()), TestFight.Soldier(6105), TestFight.Soldier(6106)]);
        // -5 is open to side 0 but far beyond what side 1 may use; the same card goes through at
        // 5.
        Assert.False(fight.Battle.PlayCard(1, 0, new(-5, 0)));
        Assert.True(fight.Battle.PlayCard(0, 0, new(-5, 0)));
        Assert.True(fight.Battle.PlayCard(1, 0, new(5, 0)));
        fight.Run(180);
        // LOST is told from side 0's view, the one without the raised deck.
        Assert.Equal(FightResult.LOST, fight.Battle.Result);
    }
}
