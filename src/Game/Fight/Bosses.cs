using Zurazar;

namespace Velmor.Fight;

/// <summary>Those who lead the fights for an area; each is known by one name, that of its unit.</summary>
internal static class Bosses
{
    private static readonly int[] s_all = [(int)CardTypeE.MeatballDevilVehicle, 6123, 6127];

    public static bool Contains(int unit) => s_all.Contains(unit);

    /// <summary>The boss among some units; null when there is none.</summary>
    public static int? Among(IEnumerable<int> units) => units.Where(Contains).Select(unit => (int?)unit).FirstOrDefault();
}
