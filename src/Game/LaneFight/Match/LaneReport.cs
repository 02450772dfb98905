using messages;
using Velmor.Engine;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>Tells the message service how a lane fight ended.</summary>
internal static class LaneReport
{
    private const int MonstersOfAStrength = 20;

    /// <summary>The island of a monster lies in lava; its number does not tell.</summary>
    private static bool IsLava => FightLaunch.Current.Type == FightTypeEnum.MonsterLava;

    public static void Send(LaneSession session, FightResult result)
    {
        Homecoming.RememberPoints();
        // Whoever attacks somebody settles it once, however often he fights the same troops again.
        FightLaunch.Current.Decided?.Invoke(result == FightResult.WON);
        FightLaunch.Current.Decided = null;
        var sent = SendAll(session, result);
        sent.LogFailure();
        if (PvpEnvironmentControll.instance is { } screen)
            screen.Gains = sent;
    }

    private static async Task<List<GameEntity>> SendAll(LaneSession session, FightResult result)
    {
        ulong points = session.IsEasy ? 0 : await CountPoints(session, result);
        if (result != FightResult.WON)
        {
            await Count(RPCMessageID.FightsLostRequest, 1);
        }
        else
        {
            await Count(RPCMessageID.FightsWonRequest, 1);
            if (session.FightId == FightIds.FirstGuidedFight)
                StoredSettings.Set(Vars.WonTutorialPref, 1);
            if (FightIds.IsIn(FightIds.Monsters, session.FightId))
                await Count(IsLava ? RPCMessageID.LavaIslandWonRequest : RPCMessageID.MonsterAttackWonRequest, 1);
            else if (session.FightId == LaneFightKinds.Ship)
                await Count(RPCMessageID.ShipAttackWonRequest, 1);
            if (TokenOf(session.FightId) is { } token && PlayerData.GetValueForID(token) < 1)
                await HttpClient.BuyToken(token, 1);
        }

        return points > 0 ? [new GameEntity(CounterIds.CounterPowerPoints, (int)points)] : [];
    }

    /// <returns>The points that the service has counted.</returns>
    private static async Task<ulong> CountPoints(LaneSession session, FightResult result)
    {
        ulong points = (ulong)PowerPoints.Of(result);
        bool isComputers = session.SinglePlayer && LaneFightKinds.IsEven(session.FightId);
        bool isCounted = true;
        if (!isComputers || result == FightResult.DRAW)
            isCounted = await Count(RPCMessageID.IncrementBattlePointsRequest, points);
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
                Rating = await Rating(),
            });
            isCounted &= IsTaken(reply?.Result, "Result upload failed");
        }
        return isCounted ? points : 0;
    }

    private static async Task<int> Rating() =>
        await HttpClient.GetPvpRank(1, 1) is { } answer && !answer.IsRefusal() ? GameJson.Read<PvpUsersResponse>(answer).user.match_points : 0;

    /// <summary>The token by which quests of the world map know that the player has won there.</summary>
    private static int? TokenOf(int fight) => fight switch
    {
        LaneFightKinds.Village => TokenIds.TokenWorldIsland,
        LaneFightKinds.Ship => TokenIds.TokenWorldShip,
        _ when FightIds.IsIn(FightIds.Monsters, fight) && IsLava => TokenIds.TokenBeatMonsterPancake,
        _ when FightIds.IsIn(FightIds.Monsters, fight) => TokenIds.TokenBeatMonster1 + (fight - FightIds.Monsters.First) / MonstersOfAStrength,
        _ => null,
    };

    /// <summary>The requests for all counters have the same form.</summary>
    private static async Task<bool> Count(RPCMessageID what, ulong points)
    {
        var reply = await MessageClient.Ask<IncrementBattlePointsRequestT, IncrementBattlePointsResponseT>(
            what, new() { Authorization = MessageClient.Authorization, Points = points });
        return IsTaken(reply?.Result, what switch
        {
            RPCMessageID.IncrementBattlePointsRequest => "Battle point increment failed",
            RPCMessageID.MonsterAttackWonRequest => "Monster attack increment failed",
            RPCMessageID.ShipAttackWonRequest => "Ship Attack increment failed",
            _ => $"{what.ToString().Replace("Request", "")} increment failed",
        });
    }

    /// <summary>Whoever was not reached at all has been logged already.</summary>
    private static bool IsTaken(bool? result, string refusal)
    {
        if (result == false)
            Log.Error(refusal);
        return result == true;
    }
}
