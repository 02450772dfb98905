using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>Where finished goods go, and how much room there is.</summary>
public static class Store
{
    /// <summary>The building that takes in what another one makes.</summary>
    public static int For(Building producer) => producer.Id switch
    {
        BuildingIds.Bank => BuildingIds.Bank,
        BuildingIds.SpellKitchen or BuildingIds.Barracks => BuildingIds.Garrison,
        _ => BuildingIds.MainStorage,
    };

    /// <summary>How many more pieces of what a building makes fit into their store.</summary>
    public static int FreeRoom(Building producer)
    {
        int store = For(producer);
        if (GameEntityStorage.Instance.Get(store) is not { Amount: > 0 } levels || BuildingDataHelper.GetBuildingDataByID(store) is not { } definition)
            return int.MaxValue;
        int capacity = Building.Skill(definition).StoreCapacity(levels.Amount - 1, producer.Skilled);
        return (int)Math.Max(0, capacity - Held(store));
    }

    public static long Held(int store) => store switch
    {
        BuildingIds.Bank => GameEntityStorage.Instance.Get(EntityIds.Gold)?.Amount ?? 0,
        BuildingIds.Garrison => GameEntityStorage.Instance.SumOf(ItemTypeE.UNIT, ItemTypeE.SPELL),
        _ => GameEntityStorage.Instance.SumOf(ItemTypeE.RESOURCE, ItemTypeE.PRODUCT),
    };

    /// <summary>The notice that leads to the store to enlarge or, while that cannot grow, to where something of it is used up.</summary>
    public static Refusal Full(Building producer)
    {
        int store = For(producer);
        string text = store switch { BuildingIds.Bank => "txtBankFull", BuildingIds.Garrison => "txtGarrisonFull", _ => "txtStorageFull" };
        return Outlet.For(producer) is { } outlet
            ? new(text, store) { Hint = "txtReminderUseUp", Way = outlet.Maker.Id }
            : new(text, store) { Hint = "txtReminderCapacity" };
    }
}
