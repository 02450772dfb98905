using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>Where finished goods go, and how much room there is.</summary>
public static class Store
{
    /// <summary>The building that takes in what another one makes.</summary>
    public static int For(Building producer) => StoreRules.StoreOf(producer.Id);

    /// <summary>How many more pieces of what a building makes fit into their store; all of the gold on which the player learns to collect it.</summary>
    public static int FreeRoom(Building producer) =>
        producer.Id == BuildingIds.Bank && PlayerQuests.IsRunning(QuestIds.FirstGold) ? int.MaxValue
        : StoreRules.FreeRoomOf(PlayerHoldings.Now, Vars.MetaBuildingD, producer.Id);

    public static long Held(int store) => StoreRules.Held(PlayerHoldings.Now, store);

    /// <summary>What storehouse or garrison hold of everything.</summary>
    public static int Capacity(int store) => RoomAt(Vars.MetaBuildingD[store], PlayerHoldings.Now.Amount(store) - 1);

    /// <summary>
    /// What a building holds, or takes as one order: the same figure wherever it is told. Talents may make more room in the
    /// garrison for troops or for spells alone; this much it has for both.
    /// </summary>
    /// <param name="level">From 0.</param>
    public static int RoomAt(Building_Config building, int level)
    {
        var skilled = Building.Skill(building);
        int With(int producer) => skilled.StoreCapacity(level, Building.Skill(Vars.MetaBuildingD[producer]));
        return building.id switch
        {
            BuildingIds.Garrison => Math.Min(With(BuildingIds.Barracks), With(BuildingIds.SpellKitchen)),
            BuildingIds.MainStorage => skilled.StoreCapacity(level),
            _ => skilled.QueueCapacity(level),
        };
    }

    /// <summary>What the store of a kind of building holds if its goods are the last to come.</summary>
    public static int CapacityFor(int producer) => StoreRules.CapacityOf(PlayerHoldings.Now, Vars.MetaBuildingD,
        StoreRules.StoreOf(producer), new(Vars.MetaBuildingD[producer], PlayerHoldings.Now.Amount));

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
