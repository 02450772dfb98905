using Velmor.Engine;
using Zurazar;

namespace Velmor.Model;

/// <summary>
/// Changes to what the player holds. They show at once; where they must last they are reported to the server, whose
/// next record has the last word.
/// </summary>
public static partial class PlayerData
{
    public static int PlayerGolds => GetValueForID(goldID);

    /// <summary>The amount held, 0 for nothing.</summary>
    public static int GetValueForID(int id) => GameEntityStorage.Instance.Get(id)?.Amount ?? 0;

    public static void AddGold(int amount)
    {
        Hold(goldID).Amount += amount;
        InsertResourcesToServer(goldID, amount);
    }

    public static Task AddRubin(int amount)
    {
        Hold(rubinID).Amount += amount;
        return HttpClient.AddRubies(amount);
    }

    public static Task AddUserExp(int amount)
    {
        AddResources(exp, amount);
        return HttpClient.UserAddXP(amount);
    }

    /// <summary>Adds here only.</summary>
    public static void AddResources(int id, int amount)
    {
        GameEntityStorage.Instance.AddUnknowItem(id, amount);
        LogTime("ADD RESOURCES ");
    }

    /// <summary>Takes here only, and nothing when there is too little.</summary>
    public static void RemoveResources(int id, int amount)
    {
        LogTime("REMOVE RESOURCES ");
        var held = Hold(id);
        if (held.Amount >= amount)
            held.Amount -= amount;
    }

    /// <summary>Sets here only.</summary>
    public static void ReplaceResourcesWithNewAmount(int id, int amount)
    {
        LogTime("REPLACE RESOURCES ");
        Hold(id).Amount = amount;
    }

    /// <summary>Grants on the server only, without waiting for it.</summary>
    public static void InsertResourcesToServer(int id, int amount)
    {
        LogTime("INSTERT TO SERVER RESOURCES ");
        HttpClient.InsertReward(id, amount).LogFailure();
    }

    /// <summary>Unlocks a building slot here, then on the server.</summary>
    public static async Task UnlockSlot(int id)
    {
        GameEntityStorage.Instance.Add(new SlotItem(id, 1));
        await HttpClient.UnlockSlots([id]);
    }

    /// <summary>Unlocks building slots on the server, then here.</summary>
    public static async Task UnlockSlots(List<int> ids)
    {
        await HttpClient.UnlockSlots(ids);
        foreach (int id in ids)
            GameEntityStorage.Instance.Add(new SlotItem(id, 1));
    }

    /// <summary>Records the outcome of a fight against the computer and sends the server all fights.</summary>
    /// <param name="source">Who asks, for the log.</param>
    /// <param name="id">The fight.</param>
    /// <param name="status">Its new status.</param>
    /// <param name="type">Its kind.</param>
    /// <param name="addNext">Opens the fight that follows.</param>
    public static Task AddAIFight(string source, int id, int status, int type, bool addNext)
    {
        Log.Info($"source {source}, pid {id}, status {status}");
        var storage = GameEntityStorage.Instance;
        storage.Add(new FightItem(id, status) { fightType = type });
        if (addNext && storage.Get(id + 1) is null)
            storage.Add(new FightItem(id + 1));

        var fights = storage.Get<FightItem>().Select(fight => $"\"{fight.ID}\" : {fight}");
        return HttpClient.InsertFight("{" + string.Join(", ", fights) + "}");
    }

    private static GameEntity Hold(int id)
    {
        var storage = GameEntityStorage.Instance;
        if (storage.Get(id) is { } held)
            return held;
        var none = GameEntityStorage.Create(id);
        storage.Add(none);
        return none;
    }
}
