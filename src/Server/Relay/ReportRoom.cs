using System.Text;
using System.Text.Json;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Server.Domain;

namespace Velmor.Server.Relay;

/// <summary>The master of the report rooms: acts on what players report and answers each of them alone.</summary>
internal sealed class ReportRoom(Players players, Action<Exception> onFailure) : IRoomMember
{
    private static readonly string[] s_names = ["ServerReportRoom", "DevServerReportRoom"];

    private const int LongestId = 64;

    private readonly FriendDesk _friends = new(players);

    public string Nickname => "Reports";

    public void OpenIn(Rooms rooms)
    {
        foreach (string name in s_names)
            rooms.Open(new Room(name, isCounter: true), this);
    }

    public void Receive(Room room, IRoomMember sender, string text, string? id)
    {
        if (sender is Visitor visitor && RelayMessage.Parse(text) is { } message)
            _ = Answer(room, visitor, message, id);
    }

    private async Task Answer(Room room, Visitor sender, RelayMessage message, string? id)
    {
        // Reports wait for the disk: who sends them faster than it writes is held to the same bound as who never reads.
        int size = message.Payload.Length + 100;
        try
        {
            if (!sender.Reserve(size))
                return;
            string result = await Act(sender.Player, message, id);
            sender.Receive(room, this, new RelayMessage(Calls.ReportMessageFromVMO, $"{sender.Nickname}:{result}").ToString(), null);
        }
        catch (Exception error)
        {
            // No answer: the player asks again.
            onFailure(error);
        }
        finally
        {
            sender.Release(size);
        }
    }

    private async Task<string> Act(int player, RelayMessage message, string? id)
    {
        string? request = id is { Length: > 0 and <= LongestId } ? id : null;
        if (message.Kind != Calls.InsertFightResult)
            return await _friends.Act(player, message, request);
        if (Read(message.Payload) is not { } report)
            return "false";
        if (report.user_id != player || await players.Find(report.token ?? "") != player)
            return "false";
        var answer = await players.Act(player, request, changes: true, turn =>
        {
            int points = turn.Amount(CounterIds.CounterPowerPoints);
            var fight = new FightReport(report.id, report.amount, (FightResult)report.result, (FightTypeEnum)report.fightType, report.user_fled);
            Fights.InsertFightResult(turn, fight);
            MapFights.Decided(turn, fight, [.. report.rewards.Select(reward => new MapSaveElement(reward.id, reward.amount))]);
            Pirates.Decided(turn, fight);
            TroopRecords.Count(turn, report.units, (FightResult)report.result);
            int gained = turn.Amount(CounterIds.CounterPowerPoints) - points;
            return Server.Answer.Json(new BulkStorageData[] { new() { id = CounterIds.CounterPowerPoints, amount = gained } });
        });
        // Behind the word stands what the fight brought.
        return answer.Status == Server.Answer.Done.Status ? $"true:{Encoding.UTF8.GetString(answer.Body)}" : "false";
    }

    private static InsertFightData? Read(string payload)
    {
        try
        {
            return GameJson.Read<InsertFightData>(payload);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
