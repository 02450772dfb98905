using messages;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Server.Domain;
using Zurazar;

namespace Velmor.Server.LaneFight;

/// <summary>
/// Counts lane fights, which run on the players' own machines, as the arena's. A fight of two players counts only if both
/// tell the same; one against the computer must have begun, like any other.
/// </summary>
/// <param name="trusts">Counts victories of a kind that only developers fight in lanes.</param>
internal sealed class LaneResults(Players players, TimeProvider clock, bool trusts)
{
    private readonly Dictionary<int, Match> _matches = [];

    /// <summary>A player says how his fight with another one ended. Whoever asks <see cref="Awaits"/> then hears that he has.</summary>
    public event Action<int>? Told;

    /// <summary>Two players have begun to fight each other.</summary>
    public Match Begin(int first, int second)
    {
        lock (_matches)
            return _matches[first] = _matches[second] = new(first, second, clock);
    }

    public async Task<bool> Take(int player, RPCMessageID what, ulong points)
    {
        // These follow from the result.
        if (what is RPCMessageID.FightsWonRequest or RPCMessageID.FightsLostRequest)
            return true;
        List<(int Player, ulong Points, bool HasTold)> decided = [];
        bool isMatch;
        lock (_matches)
        {
            var match = what == RPCMessageID.IncrementBattlePointsRequest ? _matches.GetValueOrDefault(player) : null;
            if (match != null)
                Told?.Invoke(player);
            if (match is { IsYoung: true })
            {
                match.HearTooEarly(player, points);
                return false;
            }
            if (match is { IsBrokenOff: true })
            {
                _matches.Remove(player);
                return false;
            }
            isMatch = match?.Tell(player, points, decided) == true;
            if (isMatch)
                _matches.Remove(player);
        }

        if (!isMatch)
            return await Count(player, turn => CountAlone(turn, what, points));
        await Count(decided);
        return true;
    }

    /// <summary>A fight against the computer is over.</summary>
    /// <param name="points">What the player expects: nothing if he gave up before a gate was hit.</param>
    public Task<bool> End(int player, AIResultUploadMatchOutcome outcome, ulong points) => Count(player, turn => End(
        turn,
        Begun(turn) ?? throw new Refusal("nobody has begun this fight"),
        outcome switch
        {
            AIResultUploadMatchOutcome.Win => FightResult.WON,
            AIResultUploadMatchOutcome.Draw => FightResult.DRAW,
            _ => FightResult.LOST,
        },
        points));

    /// <summary>Whoever leaves before he has told how it ended has given up, if the other one says so.</summary>
    /// <param name="isSilent">His line broke: he did not go because the other one had gone.</param>
    public async Task Leave(Match match, int player, bool isSilent)
    {
        List<(int Player, ulong Points, bool HasTold)> decided = [];
        lock (_matches)
            match.Leave(player, isSilent, decided);
        await Count(decided);
    }

    /// <summary>His own word on how it ended is still to come.</summary>
    public bool Awaits(Match match, int player)
    {
        lock (_matches)
            return match.Awaits(player);
    }

    private async Task Count(List<(int Player, ulong Points, bool HasTold)> decided)
    {
        foreach (var (each, reached, hasTold) in decided)
        {
            await Count(each, turn =>
            {
                Fights.CountMatch(turn, ResultOf(reached), hasFled: reached == 0);
                if (!hasTold)
                    TellOfEnd(turn, decided.Find(other => other.Player != each).Player, reached == PowerPoints.Won);
            });
        }
    }

    /// <summary>His line broke, or his program ended, in the middle of the fight: he cannot know what became of it.</summary>
    private void TellOfEnd(Turn turn, int opponent, bool hasWon) => Post.Write(turn, "", "", new()
    {
        ["type"] = "fight_report",
        ["attacker_id"] = $"{turn.Player.Id}",
        ["attacker_name"] = turn.Player.Name,
        ["target_name"] = players.Known.GetValueOrDefault(opponent)?.Name ?? "",
        ["winner_id"] = hasWon ? "0" : "1",
        ["lanes"] = "true",
    });

    private async Task<bool> Count(int player, Action<Turn> count) => (await players.Act(player, null, changes: true, turn =>
    {
        count(turn);
        return Answer.Done;
    })).Status == Answer.Done.Status;

    private static FightResult ResultOf(ulong points) => points switch
    {
        PowerPoints.Won => FightResult.WON,
        PowerPoints.Drawn => FightResult.DRAW,
        _ => FightResult.LOST,
    };

    /// <summary>The fight of which a player can tell the end without naming it: his last one.</summary>
    private static Sortie? Begun(Turn turn) => turn.Player.Sorties.LastOrDefault() is { Points: null } last
        && (last.Type == FightTypeEnum.Arena || last.Fight == FightIds.FirstGuidedFight) ? last : null;

    private static void End(Turn turn, Sortie sortie, FightResult result, ulong expected)
    {
        bool hasFled = expected == 0 && result != FightResult.WON;
        if (!Sorties.CanBeOver(turn, sortie, hasFled))
            throw new Refusal("nobody can have fought so fast");
        int before = turn.Amount(CounterIds.CounterPowerPoints);
        Fights.InsertFightResult(turn, new(sortie.Fight, 1, result, sortie.Type, hasFled));
        // One general's first defeat lifts the player over the first medal's border.
        if (result == FightResult.WON && sortie.Fight == FightIds.SecondGeneral)
            turn.Grant(CounterIds.CounterPowerPoints, PowerPoints.PastFirstMedal(before, turn.Content.Settings.MedalPoints) - PowerPoints.Won);
        Sorties.End(turn, sortie, turn.Amount(CounterIds.CounterPowerPoints) - before, hasFled);
    }

    private void CountAlone(Turn turn, RPCMessageID what, ulong points)
    {
        switch (what)
        {
            // A draw is told twice, and counts with the second word.
            case RPCMessageID.IncrementBattlePointsRequest when Begun(turn) is { Type: FightTypeEnum.Arena }:
                break;
            case RPCMessageID.IncrementBattlePointsRequest when Begun(turn) is { } lesson:
                LaneLesson.Finish(turn, ResultOf(points));
                End(turn, lesson, FightResult.WON, points);
                break;
            case var _ when !trusts:
                throw new Refusal($"{what} comes from no fight in lanes");
            case RPCMessageID.IncrementBattlePointsRequest:
                Fights.InsertFightResult(turn, new(FightIds.AnyArena, 1, ResultOf(points), FightTypeEnum.Arena, HasFled: points == 0));
                break;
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

    /// <summary>
    /// A fight of two players: each says once how it ended. One of their own machines runs it, so the server watches what it can:
    /// before anybody can have won there is nothing to tell, and a fight without a single unit was none.
    /// </summary>
    internal sealed class Match(int first, int second, TimeProvider clock)
    {
        private readonly long _began = clock.GetTimestamp();
        private readonly Dictionary<int, ulong> _told = [];
        private readonly HashSet<int> _objected = [], _gone = [];
        private bool _isFought, _isOver;

        public TimeSpan Age => clock.GetElapsedTime(_began);

        public bool IsYoung => Age.TotalSeconds < PowerPoints.ShortestSeconds;

        /// <summary>Somebody has given up or gone before there was anything to win. What the other one says of it later counts as little.</summary>
        public bool IsBrokenOff { get; private set; }

        public bool Awaits(int player) => !_isOver && !IsBrokenOff && !_told.ContainsKey(player) && !_objected.Contains(player);

        /// <summary>Hears what one says to the other.</summary>
        public void Watch(ReadOnlySpan<byte> message) => _isFought = _isFought || NetworkAction.ParseActionType(message) == NetworkActionE.UnitSpawnServer;

        /// <summary>
        /// A word that comes too early decides nothing. Whoever says that he has lost has given up, and the fight is over. But whoever is
        /// told so by the other's machine, and does not believe it, may go: he has not given up.
        /// </summary>
        public void HearTooEarly(int player, ulong points)
        {
            if (points is PowerPoints.Lost or 0)
                IsBrokenOff = true;
            else
                _objected.Add(player);
        }

        /// <returns>False for whoever has told it already.</returns>
        public bool Tell(int player, ulong points, List<(int, ulong, bool)> decided)
        {
            if (!_told.TryAdd(player, points))
                return false;
            Decide(decided);
            return true;
        }

        /// <summary>
        /// Whoever goes has given up if the other says so, unless he tells himself how it ended. His troops fight on until he is
        /// missed, though, and the other may have lost to them by then. The first to go has left the other, whose line is ended with
        /// his: that one has not gone himself, unless his line was broken already.
        /// </summary>
        public void Leave(int player, bool isSilent, List<(int, ulong, bool)> decided)
        {
            if (_gone.Count > 0 && !isSilent)
                return;
            _gone.Add(player);
            IsBrokenOff |= IsYoung;
            Decide(decided);
        }

        private void Decide(List<(int, ulong, bool)> decided)
        {
            if (_isOver || IsBrokenOff || !_isFought || (WordOf(first), WordOf(second)) is not ((PowerPoints.Won, PowerPoints.Lost or 0)
                or (PowerPoints.Lost or 0, PowerPoints.Won) or (PowerPoints.Drawn, PowerPoints.Drawn)))
                return;
            _isOver = true;
            decided.AddRange([
                (first, WordOf(first)!.Value, _told.ContainsKey(first)),
                (second, WordOf(second)!.Value, _told.ContainsKey(second)),
            ]);
        }

        private ulong? WordOf(int player)
        {
            if (_told.TryGetValue(player, out ulong points))
                return points;
            if (!_gone.Contains(player) || _objected.Contains(player) || !_told.TryGetValue(player == first ? second : first, out ulong others))
                return null;
            // Whoever gave up before a gate was hit has lost as well.
            return others is PowerPoints.Lost or 0 ? PowerPoints.Won : 0UL;
        }
    }
}
