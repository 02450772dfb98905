using System.Numerics;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Velmor.Rules.LaneFight.View;
using Zurazar;

namespace Velmor.Rules.Tests.LaneFight;

/// <summary>What a player sees of a fight that somebody else runs.</summary>
public sealed class ToldFightTests
{
    private readonly TestMatch _host = new(hasGuest: true);
    private readonly ToldFight _fight;
    private readonly Queue<(int Arrives, Action Do)> _underWay = [];
    private int _told;
    private int _steps;

    /// <summary>How many steps a word takes to the other one.</summary>
    private int _way;

    public ToldFightTests()
    {
        _fight = new(
            new()
            {
                FightId = 0,
                Arena = _host.Match.Setup.Arena,
                OwnSide = 0,
                Unit = _host.Match.Setup.Unit,
                Spell = _host.Match.Setup.Spell,
                Deck = _host.Match.Sides[0].Deck,
                Spells = [(int)SpellTypeE.Heal],
            },
            action => Carry(() => _host.Ask(0, action)));
        _host.Match.Start();
        _host.Ask(1, NetworkActionUtil.CreateClientReadyAction(1));
    }

    [Fact]
    public void Units_walk_on_evenly_between_two_messages()
    {
        Pass(13);
        _fight.Hand.Play(0, new(-9, 0));
        Assert.Null(_fight.Hand.Card(0));
        Pass(1);
        var unit = _fight.Find(1)!;
        float longest = 0, way = 0;
        for (int i = 0; i < 120; i++)
        {
            var before = unit.Position;
            Pass(MatchController.Step);
            float step = Vector3.Distance(before, unit.Position);
            (longest, way) = (MathF.Max(longest, step), way + step);
        }

        Assert.True(way > 8);
        Assert.True(longest < 2.5f * way / 120, $"a jump of {longest}");
    }

    [Fact]
    public void Nobody_is_dropped_on_an_enemy()
    {
        Pass(13);
        _host.Match.SendEnemy(0, new(-9, 0));
        Pass(1.2f);
        var enemy = _fight.Find(1)!.Position;
        Assert.Equal(
            (CardVerdict.Blocked, CardVerdict.Fine),
            (_fight.Hand.Judge(0, new(enemy.X, enemy.Z)), _fight.Hand.Judge(0, new(enemy.X, enemy.Z + 2))));
    }

    [Fact]
    public void A_card_that_the_host_does_not_take_comes_back()
    {
        Pass(13);
        int energy = _fight.Hand.Energy;
        _fight.Hand.Play(1, new(-9, 0));
        // It is paid at once, or the next one would be played for nothing.
        Assert.Equal(energy - 3, _fight.Hand.Energy);
        _fight.Take(NetworkAction.FromBytes(NetworkActionUtil.CreateCardResetAction(0, 1)));
        Assert.NotNull(_fight.Hand.Card(1));
    }

    /// <summary>The host gives a point of energy, and the player plays before he hears of it: what it says is older than his card.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_is_far_away_never_has_the_energy_again_that_he_has_spent(bool isSpell)
    {
        Pass(9);
        var (hand, atHost) = (_fight.Hand, _host.Match.Sides[0]);
        int energy = hand.Energy, price = isSpell ? hand.Spells[0].EnergyPrice : hand.Card(0)!.Energy, most = 0;
        _way = 9;
        while (atHost.Energy == energy)
            Pass(MatchController.Step);
        if (isSpell)
            hand.Spells[0].CastSpell(default);
        else
            hand.Play(0, new(-9, 0));
        for (int step = 0; step < 45; step++)
        {
            Pass(MatchController.Step);
            most = Math.Max(most, hand.Energy);
        }
        Assert.Equal((energy + 1 - price, energy + 1 - price), (most, atHost.Energy));
        Assert.Equal(atHost.Energy, hand.Energy);
    }

    [Fact]
    public void Nobody_pays_for_ever_what_the_host_does_not_know()
    {
        Pass(13);
        int energy = _fight.Hand.Energy;
        _host.Match.Sides[0].SpellKinds[0] = 0;
        _fight.Hand.Spells[0].CastSpell(default);
        Assert.True(_fight.Hand.Energy < energy);
        Pass(6);
        Assert.Equal((energy, 0), (_fight.Hand.Energy, _host.Count(NetworkActionE.SpellVisual)));
    }

    [Fact]
    public void Ground_opens_behind_the_own_troops_for_whoever_has_energy()
    {
        Pass(5);
        Assert.Equal(CardVerdict.NoEnergy, _fight.Hand.Judge(0, new(-9, 0)));
        Pass(8);
        _fight.Take(NetworkAction.FromBytes(NetworkActionUtil.CreateEnergyAction(1, 0)));
        Assert.Equal((CardVerdict.Fine, CardVerdict.TooFar), (_fight.Hand.Judge(0, new(-9, 0)), _fight.Hand.Judge(1, new(3, 0))));
        _fight.Hand.Play(0, new(0.5f, 0));
        Pass(4);
        Assert.Equal(CardVerdict.Fine, _fight.Hand.Judge(1, new(3, 0)));
    }

    /// <summary>He may be the other player, who says that this one has given up.</summary>
    [Theory]
    [InlineData(0, true, FightResult.LOST)]
    [InlineData(0, false, FightResult.DRAW)]
    [InlineData(1, false, FightResult.WON)]
    [InlineData(MatchController.Draw, false, FightResult.DRAW)]
    public void The_host_says_who_has_lost_and_is_believed_where_it_can_be(int loser, bool givesUp, FightResult result)
    {
        if (givesUp)
            _fight.Surrender();
        _fight.Take(NetworkAction.FromBytes(NetworkActionUtil.CreateGameOverAction(loser)));
        Assert.Equal(result, _fight.Ending?.Result);
    }

    [Fact]
    public void A_spell_over_nobody_is_cast_and_paid()
    {
        Pass(13);
        var (spell, energy) = (_fight.Hand.Spells[0], _fight.Hand.Energy);
        // The sea takes nothing.
        spell.CastSpell(new(0, 11));
        Assert.Equal(energy, _fight.Hand.Energy);
        spell.CastSpell(default);
        Pass(0.1f);
        Assert.Equal(
            (false, energy - spell.EnergyPrice, 1),
            (spell.FindsSomebody(default), _host.Match.Sides[0].Energy, _host.Count(NetworkActionE.SpellVisual)));
        Pass(6);
        _fight.Hand.Play(0, new(-9, 0));
        Pass(1);
        var own = _fight.Find(1)!.Position;
        Assert.True(spell.FindsSomebody(new(own.X, own.Z)));
    }

    [Fact]
    public void A_machine_without_wheels_is_told_whom_to_strike()
    {
        Pass(14);
        _fight.Hand.Play(2, new(-9, 0));
        Pass(1.5f);
        var machine = _fight.Find(1)!;
        Assert.True(_fight.TakesOrders(machine));
        _host.Match.SendEnemy(0, new(-7, 1));
        _host.Match.SendEnemy(0, new(-7.2f, -1));
        Pass(1);
        _fight.Attack(machine.SpawnId, 2);
        Pass(3);
        // The other one stands nearer.
        Assert.Equal([1, 1], _host.Heard.Where(static told => told.ActionType == NetworkActionE.Attack && told.PObject.PlayerID == 0)
            .Select(static told => told.PObject.EnemyUnitID).TakeLast(2));
    }

    [Fact]
    public void Nobody_points_at_who_is_under_smoke()
    {
        Pass(13);
        _fight.Hand.Play(0, new(-9, 0));
        Pass(1);
        var unit = _fight.Find(1)!;
        Assert.True(_fight.TakesOrders(unit) && _fight.IsSeen(unit));
        _fight.Take(NetworkAction.FromBytes(NetworkActionUtil.CreateConditionAction(0, 0, ConditionTypeE.Smoke, 1)));
        Assert.False(_fight.TakesOrders(unit) || _fight.IsSeen(unit));
    }

    /// <summary>A shot may strike many, or nobody: the host tells only who aims at whom, and what each has left. Gates are no troops.</summary>
    [Fact]
    public void Troops_are_credited_with_what_they_fire_and_what_they_lose()
    {
        Pass(13);
        _host.Match.SendEnemy(0, new(-7, 1));
        _host.Match.SendEnemy(0, new(-7, -1));
        Pass(2);
        foreach (byte[] told in new[]
        {
            NetworkActionUtil.CreateAttackAction(1, 0, 0, BaseGate.UnitId, 60),
            NetworkActionUtil.CreateHealthAction(1, 0, 40),
            NetworkActionUtil.CreateHealthAction(1, 1, 40),
            NetworkActionUtil.CreateHealthAction(1, BaseGate.UnitId, -5),
        })
        {
            _fight.Take(NetworkAction.FromBytes(told));
        }
        var enemies = _fight.Statistics(1).ToArray();
        Assert.Equal((60, 120), (enemies.Sum(static kind => kind.DamageDealt), enemies.Sum(static kind => kind.DamageTaken)));
        Assert.Empty(_fight.Statistics(0));
    }

    /// <summary>A host may be a stranger's program.</summary>
    [Fact]
    public void Whoever_says_the_same_a_hundred_times_is_seen_once()
    {
        List<(int Side, int Emoji)> seen = [];
        _fight.EmojiShown += (side, emoji) => seen.Add((side, emoji));
        Pass(1);
        for (int i = 0; i < 100; i++)
            _host.Ask(1, NetworkActionUtil.CreateSendEmoji(1, 2));
        _fight.SendEmoji(3);
        Pass(1);
        _host.Ask(1, NetworkActionUtil.CreateSendEmoji(1, 4));
        Pass(1);
        Assert.Equal([(1, 2), (0, 3), (1, 4)], seen);
    }

    [Fact]
    public void Nonsense_changes_nothing()
    {
        Pass(4);
        foreach (var told in new[]
        {
            NetworkActionUtil.CreateHealthAction(7, BaseGate.UnitId, 1),
            NetworkActionUtil.CreateHealthAction(0, BaseGate.UnitId, float.NegativeInfinity),
            NetworkActionUtil.CreateUnitSpawnServerAction(5, 3, 1, CardTypeE.OrangeTankette, default(Vector3) with { X = 1 }),
            NetworkActionUtil.CreateAttackAction(0, 99, 5, 77, 3),
            NetworkActionUtil.CreateCardResetAction(0, 200),
        })
        {
            _fight.Take(NetworkAction.FromBytes(told));
        }

        for (int i = 0; i < 10_000; i++)
            _fight.Take(NetworkAction.FromBytes(NetworkActionUtil.CreateUnitSpawnServerAction(1, 10 + i, 1, CardTypeE.OrangeTankette, Vector3.UnitX)));
        Assert.Equal((BaseGate.StartHP, BaseGate.StartHP), (_fight.Gate(0).Left, _fight.Gate(1).Left));
        Assert.True(_fight.Statistics(1).Sum(kind => kind.TimesSpawned) < 1000);
    }

    private void Pass(float seconds)
    {
        for (int i = (int)MathF.Round(seconds / MatchController.Step); i > 0; i--)
        {
            _host.Match.StepOnce();
            for (; _told < _host.Heard.Count; _told++)
            {
                var action = _host.Heard[_told];
                Carry(() => _fight.Take(action));
            }
            for (_steps++; _underWay.TryPeek(out var next) && next.Arrives <= _steps; _underWay.Dequeue())
                next.Do();
            _fight.Advance(MatchController.Step);
        }
    }

    private void Carry(Action word)
    {
        if (_way == 0)
            word();
        else
            _underWay.Enqueue((_steps + _way, word));
    }
}
