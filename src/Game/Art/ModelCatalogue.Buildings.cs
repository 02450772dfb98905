namespace Velmor.Art;

public static partial class ModelCatalogue
{
    private static Dictionary<int, Recipe> Buildings => new()
    {
        [1001] = new((m, look) => m.TownHall()),
        [1002] = new((m, look) => m.Bank()),
        [1005] = new((m, look) => m.Farm()),
        [1006] = new((m, look) => m.Mill()),
        [1015] = new((m, look) => m.Barracks()),
        [1019] = new((m, look) => m.Storehouse()),
        [1031] = new((m, look) => m.Observatory()),
    };
}
