using System.Text.Json;
using Velmor.Engine.Scenes;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Model;

/// <summary>Fetches the player's state and keeps the last good record for all who look into it.</summary>
public static class LoadBulkUserDataNew
{
    static LoadBulkUserDataNew() => GameLoop.OnReset(() => bulkData = null);

    /// <summary>The last record; nothing until the first was loaded.</summary>
    public static Bulk? bulkData { get; private set; }

    /// <summary>Replaces <see cref="bulkData"/> by the server's present record.</summary>
    /// <exception cref="InvalidDataException">There is no good record; the last one stays.</exception>
    public static async Task GetBulkData()
    {
        var (session, village, known) = (HttpClient.Session, PlayerData.PlayerBaseID, bulkData);
        string? answer = await HttpClient.Bulk2();
        if (answer is null or "error" or AnswerMark.Fault)
        {
            // Without any answer the player is on the way back already, without a village still on the way in. Whoever has signed in
            // anew since is back.
            WebExceptionReseter.ReturnToLogin |= answer is not null && village != 0 && session == HttpClient.Session;
            throw new InvalidDataException("Error loading user data");
        }

        Bulk record;
        try
        {
            record = GameJson.Read<Bulk>(answer);
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"The player's state cannot be read: {error.Message}", error);
        }
        if (FaultOf(record) is { } fault)
            throw new InvalidDataException($"The player's state cannot be used: {fault}");
        // On a slow line, answers overtake each other: what came meanwhile may be newer.
        if (bulkData is { } newer && newer != known && newer.Village.id == record.Village.id && newer.read > record.read)
            return;
        bulkData = record;
    }

    /// <summary>What would stop the record half-way while it is applied.</summary>
    private static string? FaultOf(Bulk record)
    {
        var user = record.user;
        var ids = record.storage.SelectMany(container => container.data.Values).Select(item => item.id)
            .Concat(record.Village.slots.unlocked)
            .Concat(user.recipes.Values.Select(recipe => recipe.id))
            .Concat(user.tech.Values.Select(tech => tech.id))
            .Concat(user.quest.Values.Select(quest => quest.id))
            .Concat(user.fight.Values.Select(fight => fight.id))
            .Concat(user.skills.Values.Select(skill => skill.id));
        return ids.Select(FaultOf)
            .Concat(record.Village.buildings.Values.Select(building => PlayerData.FaultOfBuilding(building.id)))
            .FirstOrDefault(fault => fault is not null);
    }

    private static string? FaultOf(int id) => id switch
    {
        < 0 or >= EntityIds.Capacity => $"{id} is no entity",
        _ when EntityKinds.Of(id) == ItemTypeE.BUILDING => PlayerData.FaultOfBuilding(id),
        _ => null,
    };
}
