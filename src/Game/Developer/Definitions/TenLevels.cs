/*
 * Applies one table of ten levels to the techs whose ids lie from First to Last and leaves out the
 * others. Techs gives records for the game's file by way of TrainingTable.Tech, and Units sets the
 * highest level of the units behind those techs to match. Statements writes the same levels as
 * SQL, but with an empty first price and no first requirement.
 */
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Developer;

/// <summary>A short table of training: ten levels, the same for every unit.</summary>
internal static class TenLevels
{
    private const int First = 7400, Last = 7500;

    /// <summary>
    /// The place of an entry is its level: the third asks for 7 cards and 200 gold and yields 15
    /// experience.
    /// </summary>
    private static readonly (int Cards, int Gold, int Experience)[] s_levels =
        [
            (0, 0, 5), (4, 100, 10), (7, 200, 15), (15, 400, 20), (30, 1000, 25),
            (60, 2500, 35), (119, 5000, 50), (238, 8500, 80), (476, 15000, 100), (952, 30000, 150),
        ];

    /// <summary>The same for this game, whose first level costs the unit itself.</summary>
    public static IEnumerable<Tech_Config> Techs(IEnumerable<Tech_Config> techs)
    {
        // The required Garrison is the place less one, held at 0 or above: places 0, 1, 2 and 9
        // give 0, 0, 1 and 8.
        var tier = new TrainingTable.Tier(
            [.. s_levels.Select(static level => level.Gold)], [.. s_levels.Select(static level => Math.Max(1, level.Cards))],
            [.. s_levels.Select(static (_, number) => Math.Max(0, number - 1))], [.. s_levels.Select(static level => level.Experience)]);
        // The offset is taken off here because Tech adds it again, which leaves the id as it was.
        return techs.Where(static tech => tech.id is >= First and <= Last).Select(tech => TrainingTable.Tech(tech.id - EntityIds.UnitToTech, tech.name, tier));
    }

    /// <summary>The units that are trained so, who must know how far they can come.</summary>
    public static IEnumerable<Unit_Conf> Units(IEnumerable<Tech_Config> techs, IReadOnlyDictionary<int, Unit_Conf> units) =>
        Techs(techs).Select(static tech => tech.id - EntityIds.UnitToTech).Where(units.ContainsKey).Select(unit =>
        {
            // The lookup cannot miss, since units without a definition were filtered out just
            // before.
            var copy = units[unit].AtLevel(Unit_Conf.OwnersLevel);
            copy.maxlevel = s_levels.Length;
            return copy;
        });

    /// <summary>
    /// The requirements are 0 to 8 with null put in front, ten entries in all, so the second level
    /// asks for Garrison 0 and the tenth for 8. The cast to object lets the empty first price and
    /// the filled ones share a type.
    /// </summary>
    public static string Statements(IEnumerable<Tech_Config> techs) =>
        SqlText.Update("public.tech", techs.Where(static tech => tech.id is >= First and <= Last).Select(static tech => (tech.id, DefinitionFile.Line(new
        {
            tech.id,
            tech.name,
            max_level = s_levels.Length,
            level_time = new int[s_levels.Length],
            level_price = s_levels.Select(level => level.Cards == 0 ? (object)new { } : new
            {
                items = new[] { new { id = tech.id - EntityIds.UnitToTech, amount = level.Cards }, new { id = EntityIds.Gold, amount = level.Gold } },
            }),
            level_output = s_levels.Select(static level => new { xp = level.Experience }),
            level_requirements = Enumerable.Range(0, s_levels.Length - 1)
                .Select(static object? (level) => new { buildings = new[] { new { id = BuildingIds.Garrison, level } }, user_level = 0 })
                .Prepend(null),
        }))));
}
