using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Model;
using Velmor.Net;
using Velmor.Reports;
using Velmor.Rules;
using Velmor.Rules.Daily;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight;

/// <summary>
/// Reports decided fights to the server and brings home what they earned. Every step can be repeated, also by the next
/// run of the game, and has its effect once.
/// </summary>
internal static class FightDelivery
{
    /// <summary>A server that says no this often, over as many homecomings, means it.</summary>
    private const int MostRefusals = 3;
    private const double Pause = 15;

    /// <summary>
    /// What the server fails at rests for so long and is never given up. Each such failure leads back through sign-in: asked at
    /// every homecoming, it would keep the player from his island.
    /// </summary>
    private const double PauseAfterFault = 600;
    private const float LongestTaskSeconds = 90;

    private static Task s_reporting = Task.CompletedTask;

    /// <summary>Refused since the player came home; the next homecoming, perhaps with a new session, tries again.</summary>
    private static readonly HashSet<string> s_refused = [];

    /// <summary>From when on to ask again about what the server has failed at.</summary>
    private static readonly Dictionary<string, double> s_failed = [];

    static FightDelivery() => GameLoop.OnReset(() =>
    {
        s_reporting = Task.CompletedTask;
        s_refused.Clear();
        s_failed.Clear();
    });

    /// <summary>A fight that the server has refused waits for the next homecoming; nothing else waits for it.</summary>
    public static bool IsUnderWay => Due.Count > 0;

    private static List<FightOutcome> Due =>
        [.. FightOutcomes.Own.Where(outcome => !s_refused.Contains(outcome.Id) && s_failed.GetValueOrDefault(outcome.Id) <= Time.RealNow)];

    /// <summary>
    /// Tells the server that a fight begins: it believes no result of one that never did. Nobody waits for the answer, and
    /// if there is none, the result brings the beginning along.
    /// </summary>
    /// <returns>Whether the server knows it now.</returns>
    public static async Task<bool> Announce(string key, int fight, FightTypeEnum type, int began) =>
        await TellBeginning(key, fight, type, began) == photonResponse.TRUE;

    /// <summary>Tells the server of all fights that it doesn't know yet; ends when it was asked about each.</summary>
    public static Task Report() => s_reporting = ReportAfter(s_reporting);

    /// <summary>
    /// Reports a fight that has just ended; ends with what the server has counted for it. The loot is shown once, when it
    /// comes home.
    /// </summary>
    public static async Task<List<GameEntity>> ReportGains(FightOutcome outcome)
    {
        await Report();
        var known = FightOutcomes.Own.Find(other => other.Id == outcome.Id && other.IsAccepted);
        return known is null
            ? []
            : [.. known.Counted.Where(gain => gain.amount > 0).Select(gain => new GameEntity(gain.id, gain.amount))];
    }

    /// <summary>Applies what is due to the player, as long as this scene shows.</summary>
    public static async Task BringHome(Scene scene)
    {
        bool isTold = false;
        s_refused.Clear();
        if (FightEntries.TellMatch is { } tell)
            await tell();
        if (Due.Count == 0)
        {
            // The server has counted by itself what it decided.
            Homecoming.ShowPoints();
            Homecoming.Continue();
        }
        while (Due.Count > 0)
        {
            await Report();
            if (SceneManager.Current != scene)
                return;
            bool isChanged = false;
            foreach (var outcome in Due.Where(outcome => outcome.IsAccepted))
                isChanged |= await Apply(outcome);
            if (isChanged)
                await PlayerData.SyncEntitesWithServerData("SinglePlayerMainController back to base");
            if (SceneManager.Current == scene)
            {
                Homecoming.ShowPoints();
                Homecoming.Continue();
            }
            if (SceneManager.Current != scene || Due.Count == 0)
                return;
            if (!isTold)
                Notices.Show(Vars.read_lok("fight_late_report"));
            isTold = true;
            await Time.RealDelay(Pause);
            if (SceneManager.Current != scene)
                return;
        }
    }

    private static async Task ReportAfter(Task earlier)
    {
        await earlier.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
        foreach (var outcome in Due.Where(outcome => !outcome.IsAccepted))
        {
            if (!outcome.IsAnnounced)
            {
                var answer = await TellBeginning(outcome.Id, outcome.Fight, outcome.Type, outcome.Began);
                if (answer is null)
                    return;
                if (answer != photonResponse.TRUE)
                {
                    CountRefusal(outcome);
                    continue;
                }
            }
            var record = Describe(outcome);
            Log.Info($"SEND DATA TO SERVER: {GameJson.Write(record with { token = "" })}");
            switch (await PhotonMessageController.Report(GameJson.Write(record), Calls.InsertFightResult))
            {
                case (photonResponse.TRUE, var details):
                    FightOutcomes.Update(outcome with { IsAccepted = true, Refusals = 0, Counted = ReadCounted(details) });
                    break;
                case null:
                    return;
                // Several at once, after a time without a line: each waits for the one before, which may have led to it.
                case (_, InsertFightData.Early):
                    return;
                default:
                    Log.Error("RAP RESPONSE ERROR");
                    CountRefusal(outcome);
                    break;
            }
        }
    }

    private static Task<photonResponse?> TellBeginning(string key, int fight, FightTypeEnum type, int began)
    {
        HttpClient.SetUserToken();
        return PhotonMessageController.SendPhotonMessage(GameJson.Write(new BeginFightData
        {
            key = key,
            id = NumberOf(fight, type),
            ago = Math.Max(0, GameTime.GetEpochSeconds() - began),
            user_id = PlayerData.PlayerID,
            token = HttpClient.Token,
        }), Calls.BeginFight);
    }

    private static BulkStorageData[] ReadCounted(string details)
    {
        try
        {
            return GameJson.Read<BulkStorageData[]>(details);
        }
        catch (JsonException)
        {
            // A server may say yes and no more.
            return [];
        }
    }

    private static int NumberOf(int fight, FightTypeEnum type) => type == FightTypeEnum.Arena && !FightIds.IsGeneral(fight) ? FightIds.AnyArena : fight;

    private static InsertFightData Describe(FightOutcome outcome)
    {
        HttpClient.SetUserToken();
        return new()
        {
            key = outcome.Id,
            id = NumberOf(outcome.Fight, outcome.Type),
            amount = outcome.Amount,
            result = (int)outcome.Result,
            fightType = (int)outcome.Type,
            user_id = outcome.Player,
            token = HttpClient.Token,
            user_surrendered = outcome.HasSurrendered,
            user_fled = outcome.HasFled,
            in_lanes = outcome.IsInLanes,
            units = outcome.Units,
            rewards = outcome.Rewards,
            game_version = Vars.currentGameVersion,
        };
    }

    /// <returns>False: the server could not be reached, or failed; what is missing follows later.</returns>
    private static async Task<bool> Apply(FightOutcome outcome)
    {
        bool isWon = outcome.Result == FightResult.WON;
        if (outcome.Spell > 0 && PlayerData.GetValueForID(outcome.Spell) > 0
            && !await IsJudged(outcome, HttpClient.SpendItem(outcome.Spell, 1, $"{outcome.Id}-spell")))
            return false;
        int[] tokens = TokenOf(outcome) is { } own ? [own, .. outcome.Tokens] : outcome.Tokens;
        foreach (int token in tokens)
        {
            if (PlayerData.GetValueForID(token) < 1 && !await IsJudged(outcome, HttpClient.BuyToken(token, 1, $"{outcome.Id}-token-{token}")))
                return false;
        }
        if (TaskOf(outcome) is { } task && !await IsJudged(outcome, HttpClient.BuyToken(task, 1, $"{outcome.Id}-task")))
            return false;

        List<GameEntity> rewards = [.. outcome.Rewards.Select(reward => new GameEntity(reward.id, reward.amount))];
        List<GameEntity> items = [.. rewards.Where(reward => reward.ID != PlayerData.exp)];
        if (items.Count > 0 && !await IsPaid(outcome, HttpClient.InsertRewards(items, $"{outcome.Id}-items")))
            return false;
        if (rewards.Find(reward => reward.ID == PlayerData.exp) is { } xp && !await IsPaid(outcome, HttpClient.UserAddXP(xp.Amount, $"{outcome.Id}-xp")))
            return false;

        // An earlier homecoming may still have been at it.
        if (!FightOutcomes.Remove(outcome))
            return true;
        if (rewards.Count > 0 && UIController.uic is { } hub)
            hub.SetNewCards("", rewards);
        if (!isWon || outcome.IsInLanes)
            return true;
        if (outcome.Fight == FightIds.FirstGuidedFight)
            ReportBug.SendTutorialManual("e11");
        if (outcome.Type is FightTypeEnum.UnlockIsland or FightTypeEnum.TutorialOne)
            UnlockIsland.Open(outcome.Fight);
        return true;
    }

    /// <summary>Whether the server has decided about a request. A no will do for what the player may have already, such as a token.</summary>
    private static async Task<bool> IsJudged(FightOutcome outcome, Task<string?> request)
    {
        string? answer = await request;
        if (answer == AnswerMark.Fault)
            s_failed[outcome.Id] = Time.RealNow + PauseAfterFault;
        return answer.IsJudged();
    }

    private static async Task<bool> IsPaid(FightOutcome outcome, Task<string?> payment)
    {
        if (!await IsJudged(outcome, payment))
            return false;
        bool isRefused = (await payment).IsRefusal();
        if (isRefused)
            CountRefusal(outcome);
        return !isRefused;
    }

    private static void CountRefusal(FightOutcome outcome)
    {
        s_refused.Add(outcome.Id);
        if (outcome.Refusals + 1 < MostRefusals)
            FightOutcomes.Update(outcome with { Refusals = outcome.Refusals + 1 });
        else
            FightOutcomes.Remove(outcome);
    }

    /// <summary>The token by which quests know that the player has fought so.</summary>
    private static int? TokenOf(FightOutcome outcome) => outcome.Type switch
    {
        _ when outcome.HasFled => null,
        FightTypeEnum.Arena when !FightIds.IsGeneral(outcome.Fight) => TokenIds.TokenFriendlyFight,
        _ when outcome.Result != FightResult.WON => null,
        FightTypeEnum.PirateAttack => TokenIds.TokenPirateFought,
        FightTypeEnum.AttackOnShip => TokenIds.TokenWorldShip,
        FightTypeEnum.MonsterFight => TokenIds.TokenWorldMonster,
        _ => null,
    };

    /// <summary>The token of a running daily task that a quick fight underground counts for, however it ended.</summary>
    private static int? TaskOf(FightOutcome outcome)
    {
        if (outcome.Seconds > LongestTaskSeconds || !DailyEventController.DailyEventsD.TryGetValue(EventType.UNDERGROUND, out var task))
            return null;
        return task.GoalId + DailyChoice.TasksToFights == outcome.Fight ? task.GoalId : null;
    }
}
