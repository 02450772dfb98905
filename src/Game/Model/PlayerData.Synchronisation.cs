using System.Globalization;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Model;

/// <summary>Brings the held entities and the profile in line with the server.</summary>
public static partial class PlayerData
{
    /// <summary>The village whose quests, fights and buildings are held.</summary>
    private static int s_heldVillage;

    /// <summary>
    /// The player's state has changed by what the server said: whoever shows any of it looks again. Says who asked for
    /// it. Components listen from their creation to their destruction.
    /// </summary>
    public static event Action<string>? Applied;

    /// <summary>Counts the records of this run, for those who only look now and then; see <see cref="RecordWatch"/>.</summary>
    internal static int RecordsApplied { get; private set; }

    /// <summary>A record of the server is being applied.</summary>
    public static bool IsSyncing { get; set; }

    /// <summary>A synchronisation is under way. One that failed leaves this up until the next succeeds.</summary>
    public static bool bulkSyncing { get; private set; }

    /// <summary>The next synchronisation starts from an empty inventory.</summary>
    public static bool StartGame { get; set; }

    /// <summary>Fetches the server's record and applies it.</summary>
    /// <param name="location">Who asks, for the log.</param>
    /// <exception cref="InvalidDataException">There is no good record; nothing has changed.</exception>
    public static async Task SyncEntitesWithServerData(string location)
    {
        LogTime("SYNC ENTITIES WITH SERVER DATA ");
        bulkSyncing = true;
        Log.Info($"<color=blue>1 location {location}</color>");
        LogTime($"SYNC USER DATA {location}");
        await LoadBulkUserDataNew.GetBulkData();
        var record = LoadBulkUserDataNew.bulkData!;
        Apply(record);
        SetPlayerDataNew(record.user);
        Applied?.Invoke(location);
    }

    /// <summary>Reads the profile alone, which is less than the whole record: what is in store stays as it is.</summary>
    /// <param name="location">Who asks.</param>
    /// <exception cref="InvalidDataException">The server refused, or cannot be reached.</exception>
    public static async Task SyncPlayerDataShort(string location)
    {
        string? answer = await HttpClient.GetUser();
        LogTime("SYNC PLAYER DATA SHORT ");
        if (answer.IsRefusal())
            throw new InvalidDataException("There is no profile");
        SetPlayerDataNew(GameJson.Read<BulkUser>(answer));
        Applied?.Invoke(location);
    }

    /// <summary>Starts a synchronisation for a caller that doesn't wait for it.</summary>
    public static void SyncEntitiesWithServerDataShort()
    {
        LogTime("SYNC SHORT SERVER ");
        SyncEntitesWithServerData(nameof(SyncEntitiesWithServerDataShort)).LogFailure();
    }

    /// <summary>Sets what an id holds to an amount, in a new object.</summary>
    public static void ReplaceGameEntityWithNewAmount(int id, int amount)
    {
        LogTime("REPLACE GAME ENTITY ");
        var storage = GameEntityStorage.Instance;
        var kind = GameEntityStorage.GetItemTypeById(id);
        if (kind == ItemTypeE.BUILDING)
        {
            AddBuilding(id, amount);
            Hold(id).Amount = amount;
            return;
        }

        var entity = GameEntityStorage.Create(id);
        storage.Add(entity);
        if (amount < 0 && kind is ItemTypeE.RESOURCE or ItemTypeE.PRODUCT or ItemTypeE.UNIT or ItemTypeE.SPELL)
            // Nobody can hold less than nothing of these: the server is given what it lacks.
            InsertResourcesToServer(id, -amount);
        else
            entity.Amount = amount;
    }

    /// <summary>Stores a building kind, unless a level at least as high is held.</summary>
    /// <exception cref="InvalidDataException">There is no such building, or its kind cannot be held.</exception>
    public static void AddBuilding(int id, int level)
    {
        LogTime("ADD BUILDING ");
        if (GameEntityStorage.Instance.Get(id) is { } held && held.Amount >= level)
            return;
        if (FaultOfBuilding(id) is { } fault)
            throw new InvalidDataException(fault);
        GameEntityStorage.Instance.Add(BuildingEntity.Create(TypeOf(id), id, level)!);
    }

    /// <summary>Why a building cannot be held, or nothing.</summary>
    internal static string? FaultOfBuilding(int id) => TypeOf(id) switch
    {
        BuildingTypeE.NONE => $" Building don't have type ID: {id} ",
        var type when BuildingEntity.Create(type, id, 0) is null => $" Building type is not on the list ID: {id} ",
        _ => null,
    };

    private static BuildingTypeE TypeOf(int building) =>
        (BuildingTypeE)(BuildingDataHelper.GetBuildingDataByID(building)?.type ?? 0);

    private static void Apply(Bulk record)
    {
        IsSyncing = true;
        try
        {
            var storage = GameEntityStorage.Instance;
            if (StartGame || record.Village.id != s_heldVillage)
            {
                storage.Clear();
                UserSkills.Clear();
                // The face belongs to the village, which is asked for it.
                AvatarId = 0;
            }
            else
            {
                storage.ClearExcept(typeof(QuestItem), typeof(FightItem), typeof(BuildingItem), typeof(SlotItem));
            }
            StartGame = false;
            s_heldVillage = PlayerBaseID = record.Village.id;

            foreach (var container in record.storage)
            {
                foreach (var item in container.data.Values)
                    ReplaceGameEntityWithNewAmount(item.id, item.amount);
            }

            foreach (var counter in record.user_counters)
                storage.Add(new CounterItem(counter.id, counter.amount));

            foreach (var building in record.Village.buildings.Values)
                AddBuilding(building.id, building.status == "upgrading" ? building.level : building.level + 1);
            foreach (int slot in record.Village.slots.unlocked)
                storage.Add(new SlotItem(slot, 1));
        }
        finally
        {
            IsSyncing = false;
        }
        bulkSyncing = false;
        RecordsApplied++;
    }

    private static void LogTime(string what)
    {
        if (Vars.ShowNetworkDebug)
            Log.Info(string.Create(CultureInfo.InvariantCulture, $"NETWORK DEBUG - PLAYER DATA - {what}{Time.RealNow:F2}"));
    }

    private static void ResetSynchronisation()
    {
        IsSyncing = bulkSyncing = StartGame = false;
        s_heldVillage = 0;
        Applied = null;
    }
}
