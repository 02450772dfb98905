using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>What the player's skills make of a building's figures.</summary>
public static class Modifiers
{
    /// <summary>Factor on the time that an order or a research takes.</summary>
    public static float Time(Turn turn, Building_Config building) => Learned(turn, building.skill_mod.build_time);

    /// <summary>Factor on the speed at which a building works by itself.</summary>
    public static float Speed(Turn turn, Building_Config building) => Learned(turn, building.skill_mod.queue_capacity);

    /// <summary>Factor on what a building holds.</summary>
    public static float Room(Turn turn, Building_Config building) => Learned(turn, building.skill_mod.storage_capacity);

    /// <summary>How many pieces of the building's product still fit where they go.</summary>
    public static int FreeRoom(Turn turn, Building producer) => producer.Id switch
    {
        BuildingIds.Bank => turn.Definition(producer).level_capacity.At(producer.FinishedLevels - 1)
            - turn.Amount(EntityIds.Gold),
        // The skills of kitchen and barracks widen the garrison for their own goods.
        BuildingIds.SpellKitchen or BuildingIds.Barracks =>
            FreeRoom(turn, EntityIds.Garrison, Room(turn, turn.Definition(producer)), IsGarrisoned),
        _ => StorageRoom(turn),
    };

    /// <summary>How many of an item still fit where it is kept.</summary>
    public static int FreeRoomFor(Turn turn, int item) =>
        IsStored(item) ? StorageRoom(turn)
        : IsGarrisoned(item) ? FreeRoom(turn, EntityIds.Garrison, 1, IsGarrisoned)
        : int.MaxValue;

    public static bool IsStored(int item) => EntityKinds.Of(item) is ItemTypeE.RESOURCE or ItemTypeE.PRODUCT;

    public static bool IsGarrisoned(int item) => EntityKinds.Of(item) is ItemTypeE.UNIT or ItemTypeE.SPELL;

    private static int StorageRoom(Turn turn) =>
        FreeRoom(turn, EntityIds.MainStorage, Room(turn, turn.Definition(EntityIds.MainStorage)), IsStored);

    private static int FreeRoom(Turn turn, int store, float factor, Func<int, bool> counts)
    {
        int levels = turn.FinishedLevels(store);
        if (levels == 0)
            return int.MaxValue;
        long held = turn.Player.Items.Where(item => counts(item.Key)).Sum(item => (long)item.Value);
        return (int)Math.Max(0, (int)(factor * turn.Definition(store).level_capacity.At(levels - 1)) - held);
    }

    private static float Learned(Turn turn, SkillMod[] modifiers) =>
        BuildingRules.Modifier(modifiers, skill => turn.Player.Skills.GetValueOrDefault(skill)?.Level ?? 0);
}
