using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>Building, upgrading and demolishing.</summary>
public static class Construction
{
    /// <param name="rubies">Pay with rubies and have it at once.</param>
    public static Building Build(Turn turn, int location, int id, bool rubies)
    {
        var definition = turn.Definition(id);
        bool mine = MineRules.IsPlot(location);
        if (!mine && !turn.Player.Slots.Contains(location))
            throw new Refusal($"slot {location} is locked");
        if (turn.Player.Buildings.ContainsKey(location))
            throw new Refusal($"slot {location} is taken");
        if (turn.Content.Slots.GetValueOrDefault(location)?.Any(allowed => allowed.id == id) != true)
            throw new Refusal($"{id} may not stand on {location}");

        if (mine)
        {
            Mines.Claim(turn);
        }
        else
        {
            Steps.Require(turn, Requirement.Of(definition, 0));
            if (!rubies && turn.Player.Buildings.Values.Any(other => other is { Status: BuildingStatus.Upgrading, Level: 0 }))
                throw new Refusal("something is being built already");
            Pay(turn, definition, 0, rubies);
        }

        var building = new Building { Id = id, Location = location, Status = BuildingStatus.Upgrading };
        turn.Player.Buildings.Add(location, building);
        Begin(turn, building, atOnce: mine || rubies);
        return building;
    }

    public static Building Upgrade(Turn turn, int location, int id, bool rubies)
    {
        var building = turn.BuildingAt(location);
        var definition = turn.Definition(building);
        if (building.Id != id)
            throw new Refusal($"{building.Id}, not {id}, stands on {location}");
        int level = building.Level + 1;
        if (level >= definition.max_level)
            throw new Refusal("the highest level is reached");
        if (turn.Player.Buildings.Values.Any(other => other is { Status: BuildingStatus.Upgrading, Level: > 0 }))
            throw new Refusal("something is being upgraded already");
        Steps.Require(turn, Requirement.Of(definition, level));

        Production.Stop(turn, building);
        Production.BringIn(turn, building);
        if (building.Status != BuildingStatus.Idle)
            throw new Refusal("the building is busy");
        Pay(turn, definition, level, rubies);

        building.Level = level;
        building.Status = BuildingStatus.Upgrading;
        Begin(turn, building, rubies);
        return building;
    }

    public static void Demolish(Turn turn, int location, int id)
    {
        var building = turn.BuildingAt(location);
        if (building.Id != id)
            throw new Refusal($"{building.Id}, not {id}, stands on {location}");
        if (turn.Definition(building).forbidden_actions.Delete)
            throw new Refusal($"{id} may not be demolished");
        Production.Stop(turn, building);
        if (building.Status != BuildingStatus.Idle)
            throw new Refusal("the building is busy");
        if (!MineRules.IsPlot(location))
            turn.Take(EntityIds.Rubies, BuildingRules.DemolitionRubies);
        turn.Player.Buildings.Remove(location);
    }

    /// <summary>Ends a construction or upgrade and hands out what the level brings.</summary>
    public static void Complete(Turn turn, Building building)
    {
        building.Status = BuildingStatus.Idle;
        var definition = turn.Definition(building);
        if (building.Level < definition.level_output.Count)
            turn.Grant(definition.level_output[building.Level]);
        // Work begins by itself, also while the player is away.
        if (definition.IsPassive() && Production.OwnProduct(turn, definition) is not null)
            building.Status = BuildingStatus.Working;
    }

    private static void Begin(Turn turn, Building building, bool atOnce)
    {
        building.Time = atOnce ? turn.Now : turn.Now + (int)turn.Definition(building).level_time.At(building.Level);
        if (atOnce)
            Complete(turn, building);
    }

    private static void Pay(Turn turn, Rules.Definitions.Building_Config definition, int level, bool rubies)
    {
        if (rubies)
            turn.Take(EntityIds.Rubies, definition.level_price_r.At(level));
        else
            turn.Take(definition.level_price.At(level).items);
    }
}
