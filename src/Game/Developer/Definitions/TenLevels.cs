using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Developer;

/// <summary>An earlier table of training: ten levels, the same for every unit.</summary>
internal static class TenLevels
{
    private const int First = 7400, Last = 7500, Garrison = 1020;

    private static readonly (int Cards, int Gold, int Experience)[] s_levels =
        [(0, 0, 5), (4, 100, 10), (7, 200, 15), (15, 400, 20), (30, 1000, 25), (60, 2500, 35), (119, 5000, 50), (238, 8500, 80), (476, 15000, 100), (952, 30000, 150)];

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
                .Select(static object? (level) => new { buildings = new[] { new { id = Garrison, level } }, user_level = 0 })
                .Prepend(null),
        }))));
}
