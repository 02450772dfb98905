using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>Techs: researched in a lab over time, or, for a unit's level, raised at once in the garrison.</summary>
public static class Research
{
    public static Building Begin(Turn turn, int location, int id)
    {
        var building = turn.BuildingAt(location);
        var tech = turn.Content.Techs.GetValueOrDefault(id) ?? throw new Refusal($"there is no tech {id}");
        if (!turn.Player.Techs.TryGetValue(id, out int level))
            throw new Refusal($"tech {id} is not offered yet");
        if (building.Id == BuildingIds.Garrison)
            RaiseUnit(turn, tech, level);
        else
            BeginInLab(turn, building, tech, level);
        return building;
    }

    public static void Complete(Turn turn, Building lab)
    {
        int id = lab.Jobs[0].Id;
        lab.Jobs.Clear();
        lab.Status = BuildingStatus.Idle;
        turn.GrantTech(id, BuildingRules.ResearchLevel);
        if (turn.Content.Techs.GetValueOrDefault(id)?.level_output is { Count: > BuildingRules.ResearchLevel } outputs)
            turn.Grant(outputs[BuildingRules.ResearchLevel]);
    }

    private static void BeginInLab(Turn turn, Building lab, Tech_Config tech, int level)
    {
        var definition = turn.Definition(lab);
        if (definition.type != (int)BuildingTypeE.ResearchBuilding
            || !definition.Offers().Contains(tech.id))
            throw new Refusal($"{lab.Id} does not research {tech.id}");
        if (level >= BuildingRules.ResearchLevel)
            throw new Refusal($"tech {tech.id} is known already");
        if (turn.Player.Buildings.Values.Any(other => other.Status == BuildingStatus.Researching))
            throw new Refusal("a research runs already");
        if (lab.Status != BuildingStatus.Idle)
            throw new Refusal("the lab is busy");
        Steps.Require(turn, Requirement.Of(tech, BuildingRules.ResearchLevel));
        turn.Take(tech.level_price.At(BuildingRules.ResearchLevel).items);
        lab.Jobs = [new Job(tech.id, 1, turn.Now + turn.Skilled(lab.Id).ResearchSeconds(tech))];
        lab.Status = BuildingStatus.Researching;
    }

    private static void RaiseUnit(Turn turn, Tech_Config tech, int level)
    {
        if (!turn.Content.Units.ContainsKey(tech.id - EntityIds.UnitToTech))
            throw new Refusal($"{tech.id} is no unit's level");
        int next = level + 1;
        if (next >= tech.max_level)
            throw new Refusal("the highest level is reached");
        Steps.Require(turn, Requirement.Of(tech, next));
        turn.Take(tech.level_price.At(next).items);
        turn.Player.Techs[tech.id] = next;
        if (next < tech.level_output.Count)
            turn.Grant(tech.level_output[next]);
    }
}
