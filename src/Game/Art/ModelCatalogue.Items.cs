/*
 * Ties item ids to models that ignore the look, so an id has the same shape at every level and for
 * both teams.
 */
namespace Velmor.Art;

public static partial class ModelCatalogue
{
    /// <summary>
    /// An id that also stands in another table makes ToDictionary throw when the class is first
    /// used.
    /// </summary>
    private static Dictionary<int, Recipe> Items => new()
    {
        [101] = new((m, look) => m.Logs()),
        [102] = new((m, look) => m.Stones()),
        [103] = new((m, look) => m.Ingots(0xB8C6DC)),
        [104] = new((m, look) => m.Wheat()),
        [3001] = new((m, look) => m.Coins()),
        [3002] = new((m, look) => m.Gem(0xE8264F)),
        [3003] = new((m, look) => m.ExperienceStar(0xFFC92E)),
        [3004] = new((m, look) => m.Book()),
        [3101] = new((m, look) => m.Clock()),
        [3601] = new((m, look) => m.Chest()),
        [6001] = new((m, look) => m.Fire()),
        [7001] = new((m, look) => m.Flask(0x9A5CFF)),
    };
}
