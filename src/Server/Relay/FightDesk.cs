using System.Text;
using System.Text.Json;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Server.Domain;

namespace Velmor.Server.Relay;

/// <summary>Hears how players' fights against the computer begin and end; see <see cref="Sorties"/> for what is believed.</summary>
internal sealed class FightDesk(Players players)
{
    private const string No = "false";

    /// <summary>The fight cannot be over yet: to be asked again later.</summary>
    private static readonly string s_early = $"{No}:{InsertFightData.Early}";

    private static readonly Answer s_tooEarly = Answer.Text(200, s_early);

    public async Task<string> Begin(int player, string payload)
    {
        if (Read<BeginFightData>(payload) is not { key: not null } fight || !await IsFrom(player, fight.user_id, fight.token))
            return No;
        var answer = await players.Act(player, null, changes: true, turn =>
        {
            Sorties.Begin(turn, fight.key, fight.id, fight.ago);
            return Answer.Done;
        });
        return answer.Status == Answer.Done.Status ? "true" : No;
    }

    /// <returns>Behind the word stands what the fight brought.</returns>
    public async Task<string> End(int player, string payload)
    {
        if (Read<InsertFightData>(payload) is not { key: not null } report || !IsWhole(report) || !await IsFrom(player, report.user_id, report.token))
            return No;
        // What was answered is kept with the fight itself, and for longer than other answers.
        var answer = await players.Act(player, null, changes: true, turn => End(turn, report));
        string text = Encoding.UTF8.GetString(answer.Body);
        return answer.Status != Answer.Done.Status ? No : text == s_early ? text : $"true:{text}";
    }

    private static Answer End(Turn turn, InsertFightData report)
    {
        var sortie = Sorties.Find(turn, report.key!);
        if (sortie.Points is { } before)
            return Gains(before);
        var result = (FightResult)report.result;
        bool hasFled = report.user_fled && result != FightResult.WON;
        if (!Sorties.CanBeOver(turn, sortie, hasFled))
            return s_tooEarly;

        if (report.in_lanes && sortie.Fight == FightIds.FirstGuidedFight)
            LaneLesson.Finish(turn, result);
        int points = turn.Amount(CounterIds.CounterPowerPoints);
        var fight = new FightReport(sortie.Fight, Math.Clamp(report.amount, 0, FightIds.MostStars(sortie.Fight)), result, sortie.Type, hasFled);
        Fights.InsertFightResult(turn, fight);
        MapFights.Decided(turn, fight, [.. report.rewards.Select(static reward => new MapSaveElement(reward.id, reward.amount))]);
        Pirates.Decided(turn, fight);
        TroopRecords.Count(turn, report.units, result);
        points = turn.Amount(CounterIds.CounterPowerPoints) - points;
        Sorties.End(turn, sortie, points, hasFled);
        return Gains(points);
    }

    private static Answer Gains(int points) => Answer.Json(new BulkStorageData[] { new() { id = CounterIds.CounterPowerPoints, amount = points } });

    private static bool IsWhole(InsertFightData report) =>
        report is { units: not null, rewards: not null } && !report.units.Contains(null!) && !report.rewards.Contains(null!);

    private async Task<bool> IsFrom(int player, int named, string? token) => named == player && await players.Find(token ?? "") == player;

    private static T? Read<T>(string payload) where T : class
    {
        try
        {
            return GameJson.Read<T>(payload);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
