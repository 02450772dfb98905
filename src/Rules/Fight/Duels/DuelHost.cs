using System.Text.Json;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.Records;

namespace Velmor.Rules.Fight.Duels;

/// <summary>
/// Runs a fight between two players and decides all of it: their programs only say what they wish and hear what came of
/// it. It knows no network and no clock.
/// </summary>
public sealed class DuelHost
{
    /// <summary>A machine that was held up catches up in several beats.</summary>
    private const int MostSteps = 50;

    private readonly Battle _battle;
    private readonly DuelReport _report;
    private readonly Duelist[] _players;
    private readonly List<string>[] _own = [[], []];
    private readonly int[] _lastOrder = new int[2];
    private readonly bool[] _isEnergyNew = [true, true];
    private readonly bool[] _isChargeNew = new bool[2];
    private double _time;

    public DuelHost(FightDefinitions definitions, Arena arena, Duelist left, Duelist right, ulong seed)
    {
        _players = [left, right];
        _battle = new(definitions, arena, DuelRules.Setup(left, right), seed);
        _report = new(_battle, left.Player, right.Player);
        _battle.Happened += Follow;
        for (int side = 0; side < 2; side++)
            Answer(side, CardVerdict.Fine);
    }

    public FightEnding? Ending => _battle.Ending;

    /// <summary>Side that has won; -1 as long as nobody has.</summary>
    public int Winner => Ending?.Result switch { FightResult.WON => 0, FightResult.LOST => 1, _ => -1 };

    /// <summary>Somebody gave up before either gate was hit.</summary>
    public bool HasFled => Ending?.Cause == EndCause.Surrender && _battle.Side(0).GateHp >= _battle.Side(0).GateStartHp
        && _battle.Side(1).GateHp >= _battle.Side(1).GateStartHp;

    public IEnumerable<KindStatistics> Statistics(int side) => _battle.Side(side).Statistics.Values;

    /// <summary>Does what a player wishes, as far as the rules allow it. Whatever else is said is not heard.</summary>
    /// <param name="side">Whose wish it is, by his session; what the message claims does not count.</param>
    /// <param name="order">Rises with each wish: one that comes again is known by it.</param>
    public void Take(int side, int order, RelayMessage message)
    {
        if (order <= _lastOrder[side] || Ending is not null)
            return;
        _lastOrder[side] = order;
        _report.Order = order;
        try
        {
            Obey(side, message);
        }
        catch (Exception error) when (error is JsonException or FormatException)
        {
            // Not written by our program.
        }
        _report.Order = 0;
    }

    /// <summary>A player is gone for good: the other has won.</summary>
    public void Leave(int side) => _battle.Surrender(side);

    /// <summary>Plays on for some time.</summary>
    public void Advance(double seconds)
    {
        _time += seconds;
        for (int step = 0; step < MostSteps && _time >= Battle.StepTime && Ending is null; step++)
        {
            _time -= Battle.StepTime;
            _battle.Step();
        }
    }

    /// <summary>What both players are to hear of the time since they last did.</summary>
    public string TakeNews() => _report.Take();

    /// <summary>What concerns a player's own hand, which nobody else sees; null for nothing.</summary>
    public string? TakeOwnNews(int side)
    {
        if (_isEnergyNew[side])
            _own[side].Add(new RelayMessage(Calls.EnergyTimer, EnergyOf(side)).ToString());
        (_isEnergyNew[side], _isChargeNew[side]) = (false, false);
        return DuelReport.Bundle(_own[side]);
    }

    /// <summary>Everything, for a player who comes back; after <see cref="TakeNews"/>.</summary>
    public string Everything(int side)
    {
        _isEnergyNew[side] = true;
        return _report.Everything(DecksOf(side, CardVerdict.Fine));
    }

    private void Obey(int side, RelayMessage message)
    {
        switch (message.Kind)
        {
            case Calls.CardWantCreateUnit:
                var drop = GameJson.Read<CardDrop>(message.Payload);
                var place = DuelWire.Ground(drop.pos);
                // The hand may have changed since: nobody gets a card that he did not see.
                bool isInHand = drop.data is [_, var kind, var slot, ..] && _battle.CardOf(side, slot)?.Kind == kind;
                var verdict = isInHand ? _battle.JudgeCard(side, drop.data[2], place) : CardVerdict.NotYet;
                if (verdict == CardVerdict.Fine)
                    _battle.PlayCard(side, drop.data[2], place);
                Answer(side, verdict);
                break;
            case Calls.TryCastSpell:
                var aim = DuelWire.Ground(GameJson.Read<CastClientSpellData>(message.Payload).position);
                var found = _battle.JudgeSpell(side, aim);
                if (found == CardVerdict.Fine)
                    _battle.CastSpell(side, aim);
                Answer(side, found);
                break;
            case Calls.OrderToMove:
                var move = GameJson.Read<IntV3>(message.Payload);
                Own(side, move.int1)?.OrderMove(DuelWire.Ground(move.v3));
                break;
            case Calls.OrderToAttack:
                var attack = GameJson.Read<IntInt>(message.Payload);
                if (attack.int2 < 0)
                    Own(side, attack.int1)?.OrderAttackOnGate();
                else if (_battle.Find(attack.int2) is { } target && target.Side != side)
                    Own(side, attack.int1)?.OrderAttack(target);
                break;
            case Calls.Surrender:
                _battle.Surrender(side);
                break;
        }
    }

    private FightUnit? Own(int side, int spawnId) => _battle.Find(spawnId) is { } unit && unit.Side == side ? unit : null;

    private void Answer(int side, CardVerdict verdict)
    {
        _isEnergyNew[side] = true;
        _own[side].Add(new RelayMessage(Calls.DeckUpdate, DecksOf(side, verdict)).ToString());
    }

    /// <summary>The hands of both, of which each player sees his own.</summary>
    private string DecksOf(int side, CardVerdict verdict)
    {
        var deck = _battle.Side(side).Deck;
        int[] hand = deck is null ? new int[Deck.HandSize] : [.. deck.Hand];
        int next = deck?.Next ?? Deck.NoCard, spell = _players[side].Spell;
        var decks = new UnitDecks
        {
            player_00_id = _players[0].Player,
            player_01_id = _players[1].Player,
            actionPlayerId = side,
            order = _lastOrder[side],
            verdict = (int)verdict,
        };
        if (side == 0)
            (decks.units_00_id, decks.player_00_nextcard_id, decks.player_00_spell_id) = (hand, next, spell);
        else
            (decks.units_01_id, decks.player_01_nextcard_id, decks.player_01_spell_id) = (hand, next, spell);
        return GameJson.Write(decks);
    }

    /// <summary>Energy of both, the cards that it pays, and whether a new point is begun; the other's is 0.</summary>
    private string EnergyOf(int side)
    {
        int energy = _battle.Side(side).Energy;
        string cards = string.Concat(Enumerable.Range(0, Deck.HandSize).Select(slot => _battle.CardOf(side, slot)?.Energy <= energy ? '1' : '0'));
        string charge = _isChargeNew[side] ? "1" : "0";
        return side == 0 ? $"{energy}_0_{cards}_0000_{charge}" : $"0_{energy}_0000_{cards}_{charge}";
    }

    private void Follow(in FightEvent happened)
    {
        if (happened.Kind != FightEventKind.EnergyChanged)
            return;
        _isEnergyNew[happened.Side] = true;
        _isChargeNew[happened.Side] |= _battle.Side(happened.Side).EnergyTimer == 0;
    }
}
