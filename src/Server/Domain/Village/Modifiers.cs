using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>What the player's skills make of a building's figures.</summary>
public static class Modifiers
{
    /// <summary>A building's figures with what the player has learned.</summary>
    public static SkilledBuilding Skilled(this Turn turn, int building) =>
        new(turn.Definition(building), skill => turn.Player.Skills.GetValueOrDefault(skill)?.Level ?? 0);

    /// <summary>How many pieces of the building's product still fit where they go.</summary>
    public static int FreeRoom(Turn turn, Building producer) => producer.Id switch
    {
        BuildingIds.Bank => Math.Max(0, turn.Skilled(producer.Id).StoreCapacity(producer.FinishedLevels - 1) - turn.Amount(EntityIds.Gold)),
        BuildingIds.SpellKitchen or BuildingIds.Barracks => FreeRoom(turn, BuildingIds.Garrison, IsGarrisoned, turn.Skilled(producer.Id)),
        _ => FreeRoom(turn, BuildingIds.MainStorage, IsStored),
    };

    /// <summary>How many of an item still fit where it is kept.</summary>
    public static int FreeRoomFor(Turn turn, int item) =>
        IsStored(item) ? FreeRoom(turn, BuildingIds.MainStorage, IsStored)
        : IsGarrisoned(item) ? FreeRoom(turn, BuildingIds.Garrison, IsGarrisoned)
        : int.MaxValue;

    public static bool IsStored(int item) => EntityKinds.Of(item) is ItemTypeE.RESOURCE or ItemTypeE.PRODUCT;

    public static bool IsGarrisoned(int item) => EntityKinds.Of(item) is ItemTypeE.UNIT or ItemTypeE.SPELL;

    private static int FreeRoom(Turn turn, int store, Func<int, bool> counts, SkilledBuilding? producer = null)
    {
        int levels = turn.FinishedLevels(store);
        if (levels == 0)
            return int.MaxValue;
        long held = turn.Player.Items.Where(item => counts(item.Key)).Sum(item => (long)item.Value);
        return (int)Math.Max(0, turn.Skilled(store).StoreCapacity(levels - 1, producer) - held);
    }
}
