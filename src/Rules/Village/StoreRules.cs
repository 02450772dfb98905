using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Rules.Village;

/// <summary>Where goods are kept, and how many more of them fit.</summary>
public static class StoreRules
{
    public static bool IsStored(int item) => EntityKinds.Of(item) is ItemTypeE.RESOURCE or ItemTypeE.PRODUCT;

    public static bool IsGarrisoned(int item) => EntityKinds.Of(item) is ItemTypeE.UNIT or ItemTypeE.SPELL;

    /// <summary>The building that keeps an item; 0 for one that takes no room.</summary>
    public static int KeeperOf(int item) => IsStored(item) ? BuildingIds.MainStorage : IsGarrisoned(item) ? BuildingIds.Garrison : 0;

    /// <summary>The building that takes in what another one makes.</summary>
    public static int StoreOf(int producer) => producer switch
    {
        BuildingIds.Bank => BuildingIds.Bank,
        BuildingIds.SpellKitchen or BuildingIds.Barracks => BuildingIds.Garrison,
        _ => BuildingIds.MainStorage,
    };

    /// <summary>How much of a store is taken.</summary>
    public static long Held(IHoldings held, int store) => store switch
    {
        BuildingIds.Bank => held.Amount(EntityIds.Gold),
        BuildingIds.Garrison => held.AmountOf(ItemTypeE.UNIT, ItemTypeE.SPELL),
        _ => held.AmountOf(ItemTypeE.RESOURCE, ItemTypeE.PRODUCT),
    };

    /// <summary>How many more pieces of what a building makes fit into their store.</summary>
    public static int FreeRoomOf(IHoldings held, IReadOnlyDictionary<int, Building_Config> buildings, int producer) =>
        FreeRoom(held, buildings, StoreOf(producer), new(buildings[producer], held.Amount));

    /// <summary>How many more of an item fit where it is kept.</summary>
    public static int FreeRoomFor(IHoldings held, IReadOnlyDictionary<int, Building_Config> buildings, int item) =>
        KeeperOf(item) is > 0 and var store
            ? FreeRoom(held, buildings, store, buildings.GetValueOrDefault(MakerOf(item)) is { } maker ? new(maker, held.Amount) : null)
            : int.MaxValue;

    /// <summary>Whose talents make room for a troop or a spell, wherever it comes from.</summary>
    private static int MakerOf(int item) => EntityKinds.Of(item) switch
    {
        ItemTypeE.UNIT => BuildingIds.Barracks,
        ItemTypeE.SPELL => BuildingIds.SpellKitchen,
        _ => 0,
    };

    /// <summary>Without a store nothing limits its goods: the player could not do anything about it yet.</summary>
    public static int CapacityOf(IHoldings held, IReadOnlyDictionary<int, Building_Config> buildings, int store, SkilledBuilding? producer = null) =>
        held.Amount(store) is > 0 and var levels ? new SkilledBuilding(buildings[store], held.Amount).StoreCapacity(levels - 1, producer) : int.MaxValue;

    private static int FreeRoom(IHoldings held, IReadOnlyDictionary<int, Building_Config> buildings, int store, SkilledBuilding? producer) =>
        CapacityOf(held, buildings, store, producer) is < int.MaxValue and var capacity ? (int)Math.Max(0, capacity - Held(held, store)) : int.MaxValue;
}
