/*
 * Builds a tech for each listed unit from the tier that the list gives it. Techs joins s_units to
 * s_tiers and hands each pair to Tech, which spreads the tier's arrays over the levels; Statements
 * writes the result as SQL with the first level emptied. TenLevels uses Tech and Tier too, so a
 * change to either reaches its table as well.
 */
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Developer;

/// <summary>What training a unit costs: five tiers of units, from the common to the super ones.</summary>
internal static class TrainingTable
{
    /// <summary>
    /// The arrays stand in the order Gold, Cards, Garrison, Experience, and those of one tier have
    /// to be equally long, since each place is a level. In the first tier the fourth level costs
    /// 400 gold and 10 cards, asks for Garrison 1 and yields 20 experience. The tiers have 15, 12,
    /// 9, 6 and 3 levels.
    /// </summary>
    private static readonly Tier[] s_tiers =
    [
        new([0, 100, 200, 400, 1000, 2500, 5000, 8500, 15000, 30000, 55000, 85000, 100000, 125000, 150000],
            [1, 2, 4, 10, 20, 35, 55, 120, 250, 400, 880, 1200, 1700, 2200, 4100],
            [0, 0, 0, 1, 1, 2, 2, 3, 3, 4, 5, 6, 7, 8, 9],
            [5, 10, 15, 20, 25, 35, 50, 80, 100, 150, 250, 500, 800, 1500, 3000]),
        new([0, 400, 1000, 2500, 5000, 8500, 15000, 30000, 55000, 85000, 100000, 150000],
            [1, 2, 4, 10, 20, 35, 55, 120, 250, 400, 700, 1350],
            [0, 0, 1, 2, 3, 3, 4, 5, 6, 7, 8, 9],
            [20, 25, 35, 50, 80, 100, 150, 250, 500, 800, 1500, 3000]),
        new([0, 5000, 8500, 15000, 30000, 55000, 85000, 100000, 150000],
            [1, 5, 10, 20, 30, 50, 100, 150, 300],
            [0, 2, 3, 4, 5, 6, 7, 8, 9],
            [50, 80, 100, 150, 250, 500, 800, 1500, 3000]),
        new([0, 30000, 55000, 85000, 100000, 150000], [1, 2, 4, 10, 20, 35], [0, 5, 6, 7, 8, 9], [150, 250, 500, 800, 1500, 3000]),
        new([0, 100000, 150000], [1, 15, 25], [0, 4, 9], [800, 1500, 3000]),
    ];

    /// <summary>
    /// Tier is a place in s_tiers, so reordering those would reprice the units. The query at the
    /// end adds fifteen super units in runs of three: MachineGun is kind 1, so its number 2 gets
    /// the id CookieSquadSniper + 4 and the name SuperMachineGun2.
    /// </summary>
    private static readonly (int Unit, string Name, int Tier)[] s_units =
    [
        (6101, "cookie", 0), (6102, "Machinegun", 0), (6103, "Dharog", 3), (6104, "Leopold", 0), (6105, "Richie", 0), (6106, "Redmond", 0),
        (6107, "Georgy", 2), (6108, "Pearstorm", 1), (6109, "Blitz", 3), (6110, "MugMan", 0), (6111, "Juliana", 2), (6112, "GBadger", 1),
        (6113, "Lefman", 1), (6114, "Mechmelon", 0), (6115, "DusterC4", 1), (6119, "ChockBallMachine", 2), (6120, "Bomber", 2),
        (6121, "Catapult", 0), (6122, "TabaGia", 1), (6125, "TomatoMortar", 1), (6126, "Helarius", 2), (6128, "PotatoSpider", 3),
        (6129, "Letelica", 1), (6130, "PinappePizza", 3),
        .. from kind in ((string[])["Trooper", "MachineGun", "Leopold", "RictchieBrown", "Catapult"]).Index()
           from number in Enumerable.Range(1, 3)
           select ((int)CardTypeE.CookieSquadSniper + kind.Index * 3 + number - 1, $"Super{kind.Item}{number}", 4),
    ];

    /// <summary>
    /// Evaluated anew at each enumeration, so a caller gets fresh records and can change them
    /// without touching the table.
    /// </summary>
    public static IEnumerable<Tech_Config> Techs => s_units.Select(static unit => Tech(unit.Unit, $"{unit.Unit}_{unit.Name}", s_tiers[unit.Tier]));

    /// <summary>Here a unit begins at the first level, which costs nothing and asks for nothing.</summary>
    public static string Statements() => SqlText.Update("tech", Techs.Select(static tech => (tech.id, DefinitionFile.Line(new
    {
        tech.id,
        tech.name,
        tech.max_level,
        tech.level_time,
        level_price = AfterFirst(tech.level_price, static step => new { items = step.items.Select(static item => new { item.id, item.amount }) }),
        level_output = tech.level_output.Select(static step => new { step.xp }),
        level_requirements = AfterFirst(tech.level_requirements,
            static step => new { buildings = step.buildings.Select(static building => new { building.id, building.level }) }),
    }))));

    /// <summary>
    /// Swaps the first entry for an empty object instead of dropping it, so that the place of the
    /// others still tells their level.
    /// </summary>
    private static IEnumerable<object> AfterFirst<T>(IEnumerable<T> steps, Func<T, object> describe) => steps.Skip(1).Select(describe).Prepend(new { });

    /// <summary>
    /// The lengths follow Gold, which also sets max_level; Zip would stop at the shorter of Gold
    /// and Cards without an error. A level without gold asks for cards alone: in the first tier,
    /// level 1 takes 1 card, and level 2 takes 2 cards and 100 gold.
    /// </summary>
    internal static Tech_Config Tech(int unit, string name, Tier tier) => new()
    {
        id = unit + EntityIds.UnitToTech,
        name = name,
        max_level = tier.Gold.Length,
        level_time = [.. tier.Gold.Select(static _ => 0f)],
        level_price_r = [.. tier.Gold.Select(static _ => 0)],
        level_price = [.. tier.Gold.Zip(tier.Cards, (gold, cards) => new Level_price
        {
            items = gold == 0
                ? [new() { id = unit, amount = cards }]
                : [new() { id = unit, amount = cards }, new() { id = EntityIds.Gold, amount = gold }],
        })],
        level_output = [.. tier.Experience.Select(static xp => new Level_output { xp = xp })],
        level_requirements = [.. tier.Garrison
            .Select(static level => new Level_requirements { buildings = [new() { id = BuildingIds.Garrison, level = level }] })],
    };

    /// <summary>An entry a level.</summary>
    internal sealed record Tier(int[] Gold, int[] Cards, int[] Garrison, int[] Experience);
}
