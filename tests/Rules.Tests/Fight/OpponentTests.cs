/*
 * Checks the computer opponent: which kinds it plays and in what order, when it holds back, whom
 * its spells go to, and which deck a bot draws. An OpponentPlan in the setup drives side 1, and
 * the tests watch what appears there while time runs. Tests about the order of play go through
 * KindsPlayed, which removes whatever could slow the opponent down; the others build a fight of
 * their own. Its units cost energy like a player's, so the starting energy matters wherever timing
 * is checked.
 */
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using Zurazar;
using static Velmor.Rules.Tests.Fight.TestFight;

namespace Velmor.Rules.Tests.Fight;

public class OpponentTests
{
    private static readonly Unit_Conf[] s_kinds = [Soldier(1), Soldier(2), Soldier(3), Soldier(4), Soldier(5)];

    /// <summary>
    /// Returns the kinds in the order in which they spawned. Each unit dies as soon as it is ready,
    /// so the limit of units on the field doesn't stop the opponent, and 100 energy keeps the cost
    /// from doing so.
    /// </summary>
    private static List<int> KindsPlayed(OpponentPlan plan, double seconds, int energy = 100)
    {
        var fight = new TestFight(new() { Opponent = plan, RightEnergy = energy }, s_kinds);
        List<int> played = [];
        // The handler must be attached before Run, since events are only told as they happen.
        fight.Battle.Happened += (in FightEvent happened) =>
        {
            if (happened.Kind == FightEventKind.UnitReady)
                fight.Battle.Find(happened.Unit)!.Die();
            else if (happened.Kind == FightEventKind.UnitSpawned)
                played.Add(happened.Id);
        };
        fight.Run(seconds);
        return played;
    }

    [Fact]
    public void Sequence_drops_a_kind_at_its_limit_and_goes_on_behind_it()
    {
        var plan = new OpponentPlan
        {
            Type = AiType.CyclicSequence,
            Units = [(1, 0), (2, 0), (1, 0), (3, 0)],
            Limits = new Dictionary<int, int> { [1] = 1 },
        };
        // Kind 1 may come once. After it, 3 comes before 2, as if the place in the sequence were
        // kept while the list shrinks: [1, 2, 1, 3] becomes [2, 3], and its second entry is next.
        Assert.Equal([1, 3, 2, 3, 2], KindsPlayed(plan, 20).Take(5));
        // The tutorial plays its list once and ignores the limits: 60 seconds bring these four and
        // nothing more.
        Assert.Equal([1, 2, 1, 3], KindsPlayed(plan with { Type = AiType.Tutorial }, 60));
    }

    /// <summary>
    /// With 4 kinds the fourth stays in the hand for good. With 5 the fifth still comes up, because
    /// cards behind the hand move into the slots of those played.
    /// </summary>
    [Theory]
    [InlineData(3, new[] { 1, 2, 3 })]
    [InlineData(4, new[] { 1, 2, 3 })]
    [InlineData(5, new[] { 1, 2, 3, 5 })]
    public void Deck_never_plays_the_fourth_card_of_the_hand_and_does_not_announce_it(int kinds, int[] coming)
    {
        var plan = new OpponentPlan { Units = [.. Enumerable.Range(1, kinds).Select(kind => (kind, 0))] };
        var played = KindsPlayed(plan, 120);
        Assert.Equal(coming, played.Distinct().Order());
        Assert.Equal(coming, plan.ComingKinds);
        // Allows an average gap of 2 to 5.1 seconds between plays, that is 24 to 60 units in 120
        // seconds.
        Assert.InRange(played.Count, 120 / 5.1, 120 / 2.0);
    }

    [Fact]
    public void Computer_keeps_to_eight_units_its_energy_and_its_ground()
    {
        // Nobody dies here, so the count climbs to the limit and stays there. The soldiers don't
        // walk either, so their positions show where they were put.
        var fight = new TestFight(new() { Opponent = new() { Units = [(1, 0), (2, 0), (3, 0)] } }, s_kinds).Run(80);
        Assert.Equal(8, fight.Battle.Side(1).UnitCount);
        Assert.All(fight.Battle.Units.ToArray(), unit => Assert.InRange(unit.Position.X, 14, 18));

        // Starting from 0, the first point of energy takes 2 seconds, so after 1.9 nothing can be
        // paid for.
        fight = new TestFight(new() { Opponent = new() { Units = [(1, 0)], Type = AiType.CyclicSequence }, RightEnergy = 0 }, s_kinds).Run(1.9);
        Assert.Equal(0, fight.Battle.Side(1).UnitCount);
    }

    [Theory]
    [InlineData(SpellTypeE.Heal, true, 3)]
    [InlineData(SpellTypeE.Burn, false, 1)]
    [InlineData(SpellTypeE.Slow, false, 2)]
    [InlineData(SpellTypeE.Stun, false, 3)]
    public void Spells_go_to_the_unit_that_they_suit(SpellTypeE type, bool isFriendly, int target)
    {
        var spell = new Spell_Conf { id = (int)type, value = 1, duration = 1, cooldown = 2, friend = isFriendly };
        // Without units to play, the opponent can do nothing but cast. Kind 1 has the fewest hit
        // points and doesn't walk, kind 2 walks, and kind 3 walks and has the most hit points.
        var fight = new TestFight(new() { Opponent = new() { SpellId = spell.id, Units = [], Type = AiType.CyclicSequence } },
            [Soldier(1, unit => unit.maxhp = 40), Soldier(2, Slow), Soldier(3, unit => { Slow(unit); unit.maxhp = 300; })], [spell]);
        int side = isFriendly ? 1 : 0;
        fight.Put(side, 9, 5, kind: 1);
        fight.Put(side, -9, 0, kind: 2);
        fight.Put(side, 0, -5, kind: 3);
        fight.Run(6);
        Assert.Equal(target, fight.Battle.Find(fight.Of(FightEventKind.EffectShown).First().Unit)!.Kind);

        // So slow that the units count as walkers but practically keep their places during the 6
        // seconds.
        static void Slow(Unit_Conf unit) => Walks(0.01f)(unit);
    }

    [Fact]
    public void Hurried_it_acts_without_waiting_for_anything_but_energy()
    {
        var fight = new TestFight(new() { Opponent = new() { Units = [(1, 0), (2, 0), (3, 0)] } }, s_kinds).Run(0.1);
        // Two waits stand before the first unit, and each call cuts only one short: after the
        // first call there is still no unit, after the second there is one.
        for (int wait = 0; wait < 2; wait++)
        {
            Assert.Equal(0, fight.Battle.Side(1).UnitCount);
            fight.Battle.HurryOpponent();
            fight.Run(0.1);
        }
        Assert.Equal(1, fight.Battle.Side(1).UnitCount);
    }

    /// <summary>
    /// The cases fit 4 + difficulty, stopped at 8: 3 gives 7 and 20 gives 8. At difficulty 0 the
    /// deck is a fixed set.
    /// </summary>
    [Theory]
    [InlineData(0, 4)]
    [InlineData(3, 7)]
    [InlineData(20, 8)]
    public void Better_bots_know_more_kinds(int difficulty, int count)
    {
        var deck = BotDeck.Draw(difficulty, new(5));
        Assert.Equal(count, deck.Distinct().Count());
        if (difficulty == 0)
            Assert.Equal([6101, 6104, 6105, 6110], deck.Order());
    }
}
