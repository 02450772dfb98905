using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>A thing's figures, the places that it comes from, and all that it helps to make.</summary>
internal sealed class ThingPage : ScrollView
{
    private readonly Column _boxes = new() { Gap = 12 };

    public ThingPage(int thing)
    {
        bool isBuilding = EntityKinds.Of(thing) == ItemTypeE.BUILDING;
        AlignY = Align.Stretch;
        Add(_boxes);
        AddBox("thing_figures", Figures(thing));
        AddBox(isBuilding ? "thing_takes" : "thing_from", Sources(thing));
        var uses = UsesOf(thing, 72);
        AddBox(isBuilding ? "thing_makes" : "thing_uses", uses.Children.Count > 0 ? [uses] : []);
    }

    /// <summary>Some things only count, and that is told beside their picture.</summary>
    public bool IsEmpty => _boxes.Children.Count == 0;

    /// <summary>All that a thing helps to make, as tiles.</summary>
    public static Grid UsesOf(int thing, float size)
    {
        var uses = new Grid { Gap = 8, CellWidth = size };
        foreach (int use in Connections.UsesOf(thing))
            uses.Add(IsSecret(use)
                ? new ItemTile("question", Theme.Sand, size) { Tip = Vars.read_lok("txtUnknownSpell"), Opacity = 0.5f }
                : Tiles.Explained(use, size));
        return uses;
    }

    private void AddBox(string title, IEnumerable<Widget> rows)
    {
        Widget[] all = [.. rows];
        if (all.Length == 0)
            return;
        var box = new Box(BoxLook.Inset) { Padding = 12, Gap = 6, Children = { new Label(Vars.read_lok(title), Theme.Heading) } };
        foreach (var row in all)
            box.Add(row);
        _boxes.Add(box);
    }

    private static IEnumerable<Widget> Figures(int thing)
    {
        if (SpellsDataHelper.GetSpellByID(thing) is { } spell)
        {
            // In Commander's battles it is ready as soon as it can be paid.
            if (!FightLaunch.Current.IsInLanes)
                yield return Fact($"{EntityIds.Hourglass}", "thing_cooldown", Seconds(spell.cooldown));
            if (spell.duration > 0)
                yield return Fact($"{EntityIds.Hourglass}", "thing_duration", Seconds(SpellText.SecondsOf(spell)));
            if (spell.area > 0)
                yield return Fact("Swords", "thing_area", spell.area.Written());
        }
        if (BuildingDataHelper.GetBuildingDataByID(thing) is { } building)
        {
            yield return Fact("Hammer", "thing_levels", $"{PlayerData.GetValueForID(thing)} / {building.max_level}");
            yield return Fact($"{EntityIds.Hourglass}", "thing_build_time", Countdown.Long((int)building.level_time.ElementAtOrDefault(0)));
            if (Store.RoomAt(building, building.max_level - 1) is > 0 and var most)
                yield return Fact("3601", "thing_most_room", most.Grouped());
            // What waits in the pig is little beside what the island holds with it.
            if (thing == BuildingIds.Bank)
                yield return Fact($"{EntityIds.Gold}", "thing_most_gold", building.level_capacity[^1].Grouped());
        }
        if (EntityKinds.Of(thing) is ItemTypeE.TECH)
            yield break;
        if (ItemHelper.GetItemById(thing) is { } item && thing != EntityIds.Gold)
        {
            if (item.build_time > 0)
                yield return Fact($"{EntityIds.Hourglass}", "thing_time", Countdown.Long(TimeToMake(item)));
            if (item.price > 0)
                yield return Fact($"{EntityIds.Gold}", "thing_worth", item.price.Grouped());
            else if (item.price_r > 0)
                yield return Fact($"{EntityIds.Rubies}", "thing_worth", item.price_r.Grouped());
        }
    }

    /// <summary>As long as this player's workers take for a piece.</summary>
    private static int TimeToMake(ItemObject item) => BuildingDataHelper.GetBuildingDataByID(Connections.PlaceOf(item.id)) is not { } maker ? item.build_time
        : maker.IsPassive() ? (int)MathF.Ceiling(item.build_time / Building.Skill(maker).Speed)
        : (int)Building.Skill(maker).OrderSeconds(item.build_time);

    private static IEnumerable<Widget> Sources(int thing)
    {
        int place = EntityKinds.Of(thing) == ItemTypeE.BUILDING ? 0 : Connections.PlaceOf(thing);
        int tech = Connections.MissingTech(thing);
        if (place != 0)
            yield return new WayRow($"{place}", EntityNames.Of(place), WayTo(tech != 0 || Connections.IsSecret(thing) ? place : thing));
        if (tech != 0)
            yield return new WayRow($"{tech}", string.Format(Vars.read_lok("thing_research_first"), EntityNames.Of(tech)), () => Ways.Explain(tech));
        if (Connections.IsSecret(thing))
            yield return new WayRow($"{EntityIds.DonutShards}", Vars.read_lok("thing_secret"), WayTo(BuildingIds.FoodLab));
        if (Connections.IsQuestReward(thing))
            yield return new WayRow(Pictures.KeyOf(Character.Lucy), Vars.read_lok("thing_quests"), IslandGuide.WayToQuests(thing));
        if (Connections.IsOnlyReward(thing) && Connections.IsDailyReward(thing))
            yield return new WayRow(nameof(Symbol.Slate), Vars.read_lok("thing_daily"), UIController.uic?.OpenDaily);
        if (Connections.IsOnlyReward(thing) && Connections.StarChestsWith(thing) is { } series)
            yield return new WayRow("Chest", Vars.read_lok("thing_star_chest"), IslandGuide.WayBelow(series));
        // A lab that stands and is grown enough is named already.
        foreach (var need in Connections.NeedsOf(thing).Where(need => need.Id != place || !need.IsMet))
            yield return new NeedRow(need);
        foreach (var cost in CostsOf(thing))
            yield return new NeedRow(cost);
    }

    /// <summary>Out at sea there is none.</summary>
    private static Action? WayTo(int thing) => Ways.Knows(thing) ? () => Ways.Show(thing) : null;

    private static Cost[] CostsOf(int thing) =>
        BuildingDataHelper.GetBuildingDataByID(thing) is { } building ? Cost.Of(building.level_price, 0)
        : TechDataHelper.GetTechByID(thing) is { } tech ? Cost.Of(tech.level_price, BuildingRules.ResearchLevel)
        : IsSecret(thing) ? []
        : Connections.RecipeOf(thing) is { } recipe ? Cost.Of(recipe.ingredients.items)
        : [];

    /// <summary>Which spices make a spell is for the player to find out.</summary>
    private static bool IsSecret(int thing) => EntityKinds.Of(thing) == ItemTypeE.SPELL && !SpellBook.IsDiscovered(thing);

    private static Row Fact(string icon, string text, string value) => new()
    {
        Gap = 8,
        Children =
        {
            new Icon(icon, 32) { Margin = (0, -3) },
            new Label(Vars.read_lok(text), Theme.Body with { Size = 15 }) { Grow = 1 },
            new Label(value, Theme.Heading),
        },
    };

    private static string Seconds(float seconds) => $"{seconds.Written()} s";
}
