using messages;
using Velmor.Engine;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Velmor.Rules.LaneFight.View;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>Tells the server of a lane fight: that it begins, and how it ended.</summary>
internal sealed class LaneReport(LaneSession session, IFight fight)
{
    private const int MonstersOfAStrength = 20;

    private readonly string _key = Guid.NewGuid().ToString("N");
    private readonly int _began = GameTime.GetEpochSeconds();
    private Task<bool> _announced = Task.FromResult(true);

    /// <summary>Asked for at the beginning: at the end, nothing waits for it.</summary>
    private Task<int> _rating = Task.FromResult(0);

    private bool IsLesson => session.FightId == FightIds.FirstGuidedFight;

    private FightTypeEnum Type => IsLesson ? FightTypeEnum.TutorialOne : FightTypeEnum.Arena;

    /// <summary>The island of a monster lies in lava; its number does not tell.</summary>
    private static bool IsLava => FightLaunch.Current.Type == FightTypeEnum.MonsterLava;

    /// <summary>Of a fight between players the lobby knows.</summary>
    public void Begin()
    {
        if (session.SinglePlayer && !session.IsEasy && (IsLesson || LaneFightKinds.IsEven(session.FightId)))
            (_announced, _rating) = (Announce(), Rating());
    }

    public void Send()
    {
        Homecoming.RememberPoints();
        // Whoever attacks somebody settles it once, however often he fights the same troops again.
        FightLaunch.Current.Decided?.Invoke(fight.Ending!.Result == FightResult.WON);
        FightLaunch.Current.Decided = null;
        var sent = SendAll(fight.Ending!.Result);
        sent.LogFailure();
        if (PvpEnvironmentControll.instance is { } screen)
            screen.Gains = sent;
    }

    /// <summary>
    /// The other player's machine claims an end that cannot be. Without this word, leaving that fight would pass for giving it up.
    /// </summary>
    public static void Dispute() => MatchWord.Tell(PowerPoints.Drawn).LogFailure();

    private Task<bool> Announce() => FightDelivery.Announce(_key, FightIds.OfIsland(session.FightId), Type, _began);

    private async Task<List<GameEntity>> SendAll(FightResult result)
    {
        bool isWon = result == FightResult.WON, hasFled = fight.Ending is { Result: FightResult.LOST, Cause: EndCause.Surrender } && fight.IsSurrenderEarly;
        // At once: the next round must not be the lesson again, however long the server takes.
        if (isWon && IsLesson)
            StoredSettings.Set(Vars.WonTutorialPref, 1);
        // The lesson is paid once, and for its end.
        bool isPaid = !session.IsEasy && (!IsLesson || (isWon && PlayerData.GetValueForID(TokenIds.TokenLaneLesson) < 1));
        // The arena, the generals and the lesson are anybody's, and kept until they are counted. The rest is for developers.
        var outcome = IsLesson || LaneFightKinds.IsEven(session.FightId) ? Keep(result, hasFled, isPaid) : null;
        List<GameEntity> gains = [];
        if (isPaid && await CountPoints(result, hasFled) is > 0 and var points)
        {
            gains = [new GameEntity(CounterIds.CounterPowerPoints, (int)points)];
            if (outcome is { IsAccepted: false })
                FightOutcomes.Update(outcome with { IsAccepted = true });
        }
        else if (outcome is { IsAccepted: false })
        {
            // The message service was not reached, or had nothing to pay. The game server hears of it as of any fight, and counts it once.
            gains = await FightDelivery.ReportGains(outcome);
        }
        await LaneCounters.Count(isWon ? RPCMessageID.FightsWonRequest : RPCMessageID.FightsLostRequest, 1);
        if (outcome is null)
            await SendSortie(isWon);
        return gains;
    }

    /// <summary>Of a fight that only developers have in lanes: what a victory counts for, and the spell that is gone, cast or not.</summary>
    private async Task SendSortie(bool isWon)
    {
        if (isWon && FightIds.IsIn(FightIds.Monsters, session.FightId))
            await LaneCounters.Count(IsLava ? RPCMessageID.LavaIslandWonRequest : RPCMessageID.MonsterAttackWonRequest, 1);
        else if (isWon && session.FightId == LaneFightKinds.Ship)
            await LaneCounters.Count(RPCMessageID.ShipAttackWonRequest, 1);
        if (TokenOf(session.FightId, isWon) is { } token && PlayerData.GetValueForID(token) < 1)
            await HttpClient.BuyToken(token, 1);
        if (session.Spells.FirstOrDefault() is > 0 and var spell && PlayerData.GetValueForID(spell) > 0)
            await HttpClient.SpendItem(spell, 1, $"{_key}-spell");
    }

    /// <summary>As any other fight, this one stays on the disk until the server knows all of it.</summary>
    private FightOutcome Keep(FightResult result, bool hasFled, bool isPaid)
    {
        var outcome = new FightOutcome
        {
            Id = _key,
            Began = _began,
            IsAnnounced = _announced is { IsCompletedSuccessfully: true, Result: true },
            Player = PlayerData.PlayerID,
            Fight = FightIds.OfIsland(session.FightId),
            Type = Type,
            IsInLanes = true,
            Result = result,
            Amount = result == FightResult.WON ? 1 : 0,
            HasSurrendered = fight.Ending!.Cause == EndCause.Surrender,
            HasFled = hasFled,
            // Of a fight between players the server hears by their own word.
            IsAccepted = !isPaid || !session.SinglePlayer,
        };
        FightOutcomes.Add(outcome);
        return outcome;
    }

    /// <returns>The points that the service has counted.</returns>
    private async Task<ulong> CountPoints(FightResult result, bool hasFled)
    {
        // The server believes no end of a fight that never began.
        if (!await _announced)
            await Announce();
        ulong points = hasFled ? 0 : (ulong)PowerPoints.Of(result);
        if (!session.SinglePlayer)
            return await MatchWord.Tell(points) && fight is ToldFight { IsFought: true } ? points : 0;
        bool isComputers = LaneFightKinds.IsEven(session.FightId);
        bool isCounted = true;
        if (!isComputers || result == FightResult.DRAW)
            isCounted = await LaneCounters.Count(RPCMessageID.IncrementBattlePointsRequest, points) == true;
        if (isComputers)
        {
            if (result == FightResult.WON && session.FightId == FightIds.SecondGeneral)
                points = (ulong)PowerPoints.PastFirstMedal(PlayerData.GetValueForID(CounterIds.CounterPowerPoints), PlayerData.medalPointsRequirement);
            var reply = await MessageClient.Ask<AIResultUploadRequestT, AIResultUploadResponseT>(RPCMessageID.AIResultUploadRequest, new()
            {
                Authorization = MessageClient.Authorization,
                Outcome = result switch
                {
                    FightResult.WON => AIResultUploadMatchOutcome.Win,
                    FightResult.DRAW => AIResultUploadMatchOutcome.Draw,
                    _ => AIResultUploadMatchOutcome.Loss,
                },
                Points = points,
                Rating = _rating.IsCompletedSuccessfully ? _rating.Result : 0,
            });
            if (reply is { Result: false })
                Log.Error("Result upload failed");
            isCounted &= reply?.Result == true;
        }
        return isCounted ? points : 0;
    }

    private static async Task<int> Rating() =>
        await HttpClient.GetPvpRank(1, 1) is { } answer && !answer.IsRefusal() ? GameJson.Read<PvpUsersResponse>(answer).user.match_points : 0;

    /// <summary>The token by which quests know that the player has won elsewhere than in the arena.</summary>
    private static int? TokenOf(int fight, bool isWon) => fight switch
    {
        _ when !isWon => null,
        LaneFightKinds.Village => TokenIds.TokenWorldIsland,
        LaneFightKinds.Ship => TokenIds.TokenWorldShip,
        _ when FightIds.IsIn(FightIds.Monsters, fight) && IsLava => TokenIds.TokenBeatMonsterPancake,
        _ when FightIds.IsIn(FightIds.Monsters, fight) => TokenIds.TokenBeatMonster1 + (fight - FightIds.Monsters.First) / MonstersOfAStrength,
        _ => null,
    };
}
