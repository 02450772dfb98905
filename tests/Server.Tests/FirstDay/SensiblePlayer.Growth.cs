using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Village;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests.FirstDay;

/// <summary>Builds, upgrades, researches and trains whatever is cheapest, what quests ask for first.</summary>
internal partial class SensiblePlayer
{
    private const int DeckSize = 6, RubiesKept = 100;

    private static readonly int[] s_labs = [1031, 1032, 1033];

    private bool Improve()
    {
        GeneralMeta[] asked = [.. OpenQuests.Select(quest => quest.stop_requirements.state).OfType<GeneralMeta>()];
        int[] techs = [.. asked.SelectMany(goal => goal.tech).Select(goal => goal.id)];
        int savings = Savings();
        return Build(asked, savings) || Study(techs, savings) || Drill(techs, savings) || Hasten() || TurnHourglass();
    }

    private bool Build(GeneralMeta[] asked, int savings)
    {
        var plots = State.Slots.Where(slot => !State.Buildings.ContainsKey(slot))
            .SelectMany(slot => _content.Slots[slot], (slot, allowed) => (Slot: slot, Building: _content.Buildings[allowed.id], Level: 0));
        var upgrades = State.Buildings.Values.Where(building => building.Status is BuildingStatus.Idle or BuildingStatus.Working)
            .Select(building => (Slot: building.Location, Building: _content.Buildings[building.Id], Level: building.Level + 1))
            .Where(step => step.Level < step.Building.max_level);
        int[] wanted = [.. asked.SelectMany(goal => goal.buildings).Where(goal => Turn.FinishedLevels(goal.id) <= goal.level).Select(goal => goal.id)];
        wanted = [.. wanted, .. asked.SelectMany(goal => goal.items).Where(goal => Turn.Amount(goal.id) == 0)
            .Select(goal => ProductTokens.ProductOf(goal.id)).Where(_content.Buildings.ContainsKey)];
        // The panel of a building leads on to what its next level needs.
        wanted = [.. wanted, .. wanted.SelectMany(id => _content.Buildings[id].level_requirements[Turn.FinishedLevels(id)].buildings)
            .Where(need => Turn.FinishedLevels(need.id) <= need.level).Select(need => need.id)];
        var steps = plots.Concat(upgrades).ToArray();
        if (IsImpatient && steps.Where(step => step.Building.level_price_r[step.Level] <= Turn.Amount(EntityIds.Rubies))
            .OrderByDescending(step => step.Building.id == BuildingIds.Headquarters).ThenByDescending(step => wanted.Contains(step.Building.id))
            .ThenByDescending(step => Price(step.Building.level_price[step.Level])).ToArray().Any(step => Raise(step, rubies: true)))
            return true;
        return steps
            .Where(step => step.Building.id == BuildingIds.Headquarters || wanted.Contains(step.Building.id)
                || Price(step.Building.level_price[step.Level]) <= savings)
            .Where(step => IsAffordable(step.Building.level_price[step.Level]))
            .OrderBy(step => wanted.Contains(step.Building.id) ? 0 : 1)
            .ThenBy(step => step.Level == 0 && !wanted.Contains(step.Building.id) && State.Buildings.Values.Any(other => other.Id == step.Building.id) ? 1 : 0)
            .ThenBy(step => Price(step.Building.level_price[step.Level])).ToArray()
            .Any(step => Raise(step, rubies: false));
    }

    private bool Raise((int Slot, Building_Config Building, int Level) step, bool rubies) => Try(() => _ = step.Level == 0
        ? Construction.Build(Turn, step.Slot, step.Building.id, rubies)
        : Construction.Upgrade(Turn, step.Slot, step.Building.id, rubies));

    private bool Study(int[] asked, int savings) =>
        State.Buildings.Values.All(building => building.Status != BuildingStatus.Researching)
        && State.Buildings.Values.Where(building => s_labs.Contains(building.Id)).ToArray()
            .Any(lab => _content.Buildings[lab.Id].recipe.Select(offer => _content.Techs[offer.id])
                .Where(tech => State.Techs.GetValueOrDefault(tech.id, 1) == 0 && IsAffordable(tech.level_price[^1]))
                .Where(tech => asked.Contains(tech.id) || Price(tech.level_price[^1]) <= savings)
                .Any(tech => Try(() => Research.Begin(Turn, lab.Location, tech.id))));

    private bool Drill(int[] asked, int savings)
    {
        int garrison = State.Buildings.Values.First(building => building.Id == BuildingIds.Garrison).Location;
        return State.Techs.Where(tech => _content.Units.ContainsKey(tech.Key - EntityIds.UnitToTech) && tech.Value + 1 < _content.Techs[tech.Key].max_level)
            .Select(tech => (Id: tech.Key, Price: _content.Techs[tech.Key].level_price[tech.Value + 1]))
            .OrderByDescending(step => asked.Contains(step.Id)).ToArray()
            // The last card is kept to fight with.
            .Any(step => Turn.Amount(step.Id - EntityIds.UnitToTech) > step.Price.items[0].amount && IsAffordable(step.Price)
                && (asked.Contains(step.Id) || Price(step.Price) <= Math.Max(savings, Turn.Amount(EntityIds.Gold) / 2))
                && Try(() => Research.Begin(Turn, garrison, step.Id)));
    }

    /// <summary>Rubies end the longest wait, once the first ship is paid.</summary>
    private bool Hasten() => Turn.Amount(EntityIds.Rubies) > RubiesKept
        && State.Buildings.Values.Where(building => building.Status == BuildingStatus.Upgrading).ToArray()
            .Any(building => Try(() => Hurry.WithRubies(Turn, building.Location)));

    /// <summary>Whoever cannot wait buys time for what is being built, the town hall first.</summary>
    private bool TurnHourglass() => IsImpatient
        && State.Buildings.Values.Where(building => building.Status == BuildingStatus.Upgrading)
            .OrderByDescending(building => building.Id == BuildingIds.Headquarters).ToArray()
            .Any(building => SpeedUps.All.Where(glass => glass.Minutes * 60 <= building.Time - Turn.Now + 60).Reverse().Any(glass => Try(() =>
            {
                Shop.BuyForRubies(Turn, glass.Item, 1);
                Hurry.WithItem(Turn, building.Location, glass.Item);
            })));

    /// <summary>What may go into anything but the next town hall and what it needs: a part of its price.</summary>
    private int Savings()
    {
        var hall = _content.Buildings[BuildingIds.Headquarters];
        int next = Turn.FinishedLevels(BuildingIds.Headquarters);
        return next < hall.max_level ? Price(hall.level_price[next]) / 10 : int.MaxValue;
    }

    private bool IsAffordable(Level_price price) => price.items.All(item => Turn.Amount(item.id) >= item.amount);

    private static int Price(Level_price price) => price.items.Where(item => item.id == EntityIds.Gold).Sum(item => item.amount);
}
