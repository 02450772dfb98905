using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>What the player's skills make of a building's figures.</summary>
public static class Modifiers
{
    /// <summary>A building's figures with what the player has learned.</summary>
    public static SkilledBuilding Skilled(this Turn turn, int building) =>
        new(turn.Definition(building), skill => turn.Player.Skills.GetValueOrDefault(skill)?.Level ?? 0);

    /// <summary>
    /// How many pieces of the building's product still fit where they go. The first lesson empties the piggy bank: its gold finds
    /// room then, also in the purse of somebody who has just filled it with gold from the shop.
    /// </summary>
    public static int FreeRoom(Turn turn, Building producer) =>
        producer.Id == BuildingIds.Bank && Quests.IsRunning(turn, QuestIds.FirstGold) ? int.MaxValue
        : StoreRules.FreeRoomOf(turn, turn.Content.Buildings, producer.Id);

    /// <summary>How many of an item still fit where it is kept.</summary>
    public static int FreeRoomFor(Turn turn, int item) => StoreRules.FreeRoomFor(turn, turn.Content.Buildings, item);
}
