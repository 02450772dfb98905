using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Server.Domain;
using Zurazar;

namespace Velmor.Server.LaneFight;

/// <summary>
/// Counts lane fights, which run on the players' own machines. A fight of two players counts only if both tell the same;
/// of one against the computer there are never more than anybody could fight.
/// </summary>
/// <param name="trusts">Counts victories of a kind that only developers fight in lanes.</param>
internal sealed class LaneResults(Players players, TimeProvider clock, bool trusts)
{
    private const ulong Lost = PowerPoints.Lost, Drawn = PowerPoints.Drawn, Won = PowerPoints.Won;

    private static readonly TimeSpan s_shortestFight = TimeSpan.FromSeconds(10);

    private readonly Dictionary<int, Match> _matches = [];
    private readonly Dictionary<(int Player, RPCMessageID What), long> _last = [];

    /// <summary>Two players have begun to fight each other.</summary>
    public Match Begin(int first, int second)
    {
        lock (_matches)
            return _matches[first] = _matches[second] = new(first, second, clock.GetTimestamp());
    }

    public async Task<bool> Take(int player, RPCMessageID what, ulong points)
    {
        List<(int Player, ulong Points)> decided = [];
        bool isMatch;
        lock (_matches)
        {
            isMatch = _matches.TryGetValue(player, out var match) && !EndIfShort(match) && match.Takes(player, what, points, decided);
            if (isMatch && match!.IsDone)
                _matches.Remove(player);
            if (!isMatch && !IsPlausible(player, what, points))
                return false;
        }

        if (!isMatch)
            return await Count(player, turn => CountAlone(turn, what, (int)points));
        await Count(decided);
        return true;
    }

    /// <summary>Whoever leaves before he has told how it ended has lost, if the other one says so.</summary>
    public async Task Leave(Match match, int player)
    {
        List<(int Player, ulong Points)> decided = [];
        lock (_matches)
        {
            if (!EndIfShort(match))
                match.Leave(player, decided);
        }

        await Count(decided);
    }

    /// <summary>
    /// A match that is over before anybody could win it is none: what the two tell counts no more than if each had fought
    /// the computer.
    /// </summary>
    private bool EndIfShort(Match match)
    {
        if (clock.GetElapsedTime(match.Began) >= s_shortestFight)
            return false;
        foreach (int player in match.Players)
        {
            if (_matches.GetValueOrDefault(player) == match)
                _matches.Remove(player);
        }
        return true;
    }

    private async Task Count(List<(int Player, ulong Points)> decided)
    {
        foreach (var (each, reached) in decided)
            await Count(each, turn => CountMatch(turn, reached));
    }

    private async Task<bool> Count(int player, Action<Turn> count) => (await players.Act(player, null, changes: true, turn =>
    {
        count(turn);
        return Answer.Done;
    })).Status == Answer.Done.Status;

    private bool IsPlausible(int player, RPCMessageID what, ulong points)
    {
        if (points > int.MaxValue || (_last.TryGetValue((player, what), out long last) && clock.GetElapsedTime(last) < s_shortestFight))
            return false;
        _last[(player, what)] = clock.GetTimestamp();
        return true;
    }

    private static void CountMatch(Turn turn, ulong points) =>
        Fights.CountMatch(turn, points switch { Won => FightResult.WON, Drawn => FightResult.DRAW, _ => FightResult.LOST });

    private void CountAlone(Turn turn, RPCMessageID what, int points)
    {
        switch (what)
        {
            case RPCMessageID.IncrementBattlePointsRequest:
                turn.Grant(CounterIds.CounterPowerPoints, Math.Min(points, (int)Won));
                break;
            case RPCMessageID.AIResultUploadRequest:
                // One general's first defeat lifts the player over the first medal's border.
                int most = PowerPoints.PastFirstMedal(turn.Amount(CounterIds.CounterPowerPoints), turn.Content.Settings.MedalPoints);
                turn.Grant(CounterIds.CounterPowerPoints, Math.Min(points, most));
                break;
            case RPCMessageID.FightsWonRequest:
                turn.Player.Statistics.Won++;
                turn.Grant(CounterIds.Fights, 1);
                break;
            case RPCMessageID.FightsLostRequest:
                turn.Player.Statistics.Lost++;
                turn.Grant(CounterIds.Fights, 1);
                break;
            case var _ when !trusts:
                throw new Refusal($"{what} comes from no fight in lanes");
            case RPCMessageID.MonsterAttackWonRequest:
                turn.Grant(CounterIds.MonstersBeaten, 1);
                break;
            case RPCMessageID.LavaIslandWonRequest:
                turn.Grant(CounterIds.LavaIslandsBeaten, 1);
                break;
            case RPCMessageID.ShipAttackWonRequest:
                turn.Grant(CounterIds.ShipsBeaten, 1);
                break;
            case RPCMessageID.IncrementSuperTrooperCounterRequest:
                turn.Grant(CounterIds.SuperUnitsMade, 1);
                break;
            default:
                throw new Refusal($"nobody counts {what}");
        }
    }

    /// <summary>A fight of two players: each says once how it ended, and once more for the counters, which follow from that.</summary>
    internal sealed class Match(int first, int second, long began)
    {
        private readonly Dictionary<int, ulong> _told = [];
        private readonly HashSet<int> _counted = [];
        private bool _isLeft;

        public int[] Players => [first, second];

        /// <summary>A time stamp: clocks are set while people fight.</summary>
        public long Began => began;

        public bool IsDone => _told.Count == 2 && _counted.Count == 2;

        /// <returns>False for what does not belong to this fight.</returns>
        public bool Takes(int player, RPCMessageID what, ulong points, List<(int, ulong)> decided)
        {
            if (what is RPCMessageID.FightsWonRequest or RPCMessageID.FightsLostRequest)
                return _counted.Add(player);
            return what == RPCMessageID.IncrementBattlePointsRequest && Tell(player, points, decided);
        }

        /// <summary>Only the first to go has left the other: his line is ended with it.</summary>
        public void Leave(int player, List<(int, ulong)> decided)
        {
            if (!_isLeft)
                Tell(player, Lost, decided);
            _isLeft = true;
        }

        private bool Tell(int player, ulong points, List<(int, ulong)> decided)
        {
            if (!_told.TryAdd(player, points))
                return false;
            if (_told.Count == 2 && (_told[first], _told[second]) is (Won, Lost) or (Lost, Won) or (Drawn, Drawn))
                decided.AddRange([(first, _told[first]), (second, _told[second])]);
            return true;
        }
    }
}
