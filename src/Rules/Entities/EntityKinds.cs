/*
 * Finds the kind of an id by scanning a fixed table of id ranges, which CounterIds also uses to
 * match products with counters.
 */
namespace Velmor.Rules.Entities;

/// <summary>An entity's kind follows from its id alone.</summary>
public static class EntityKinds
{
    /// <summary>
    /// Both ends are inclusive and no ranges overlap, so their order does not affect the result:
    /// 249 is a PRODUCT, 250 a RESOURCE.
    /// </summary>
    private static readonly (int First, int Last, ItemTypeE Kind)[] s_ranges =
    [
        (101, 209, ItemTypeE.RESOURCE),
        (211, 249, ItemTypeE.PRODUCT),
        (250, 280, ItemTypeE.RESOURCE),
        (281, 399, ItemTypeE.PRODUCT),
        (401, 499, ItemTypeE.COLLECTABLE),
        (501, 510, ItemTypeE.ISLANDKEY),
        (1001, 1999, ItemTypeE.BUILDING),
        (2001, 2999, ItemTypeE.RECIPE),
        (3100, 3109, ItemTypeE.SPEEDUP),
        (3300, 3499, ItemTypeE.TOKEN),
        (3500, 3599, ItemTypeE.ICON),
        (3601, 3699, ItemTypeE.CHESTTOKEN),
        (3700, 3899, ItemTypeE.EMOJI),
        (4000, 4999, ItemTypeE.SKILL),
        (5001, 5999, ItemTypeE.SLOT),
        (6001, 6099, ItemTypeE.SPELL),
        (6101, 6499, ItemTypeE.UNIT),
        (7001, 7999, ItemTypeE.TECH),
        (9501, 9999, ItemTypeE.FIGHT),
        (10001, 10999, ItemTypeE.QUEST),
        (11001, 11999, ItemTypeE.COUNTER),
    ];

    public static ItemTypeE Of(int id)
    {
        foreach (var (first, last, kind) in s_ranges)
        {
            if (id >= first && id <= last)
                return kind;
        }
        // Ids in the gaps, such as 210 or Gold at 3001, end here, so CounterIds.Of handles Gold
        // before asking.
        return ItemTypeE.NONE;
    }
}
