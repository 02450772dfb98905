/*
 * Ties building ids to the code that makes their models; s_recipes joins this table once with
 * those of units and items, and a model is built only when it is first wanted.
 */
using Velmor.Engine.Models;

namespace Velmor.Art;

public static partial class ModelCatalogue
{
    /// <summary>
    /// A property and not a field: static fields in different parts of a class are initialised in
    /// no fixed order, so s_recipes could meet a field here while it is still null.
    /// </summary>
    private static Dictionary<int, Recipe> Buildings => new()
    {
        [1001] = Of(TownBuildings.TownHall),
        [1002] = Of(TownBuildings.PiggyBank),
        [1004] = Of(Diggings.LicoriceGrove),
        [1005] = Of(KitchenBuildings.Farm),
        [1006] = Of(KitchenBuildings.Mill),
        [1007] = Of(KitchenBuildings.Mixer),
        [1009] = Of(Diggings.SugarQuarry),
        [1010] = Of(Diggings.SaltMine),
        [1013] = Of(KitchenBuildings.SpellKitchen),
        [1015] = Of(TownBuildings.Barracks),
        [1016] = Of(KitchenBuildings.Cheesery),
        [1017] = Of(KitchenBuildings.Cookhouse),
        [1018] = Of(Diggings.SpiceGarden),
        [1019] = Of(TownBuildings.Storehouse),
        [1020] = Of(TownBuildings.Garrison),
        [1031] = Of(Labs.ArmyLab),
        [1032] = Of(Labs.FoodLab),
        [1033] = Of(Labs.MagicLab),
        [1050] = Of((m, level) => m.SpiceMine(level, Diggings.Lode.Ember)),
        [1051] = Of((m, level) => m.SpiceMine(level, Diggings.Lode.Moon)),
        [1052] = Of((m, level) => m.SpiceMine(level, Diggings.Lode.Dragon)),
        [1053] = Of((m, level) => m.SpiceMine(level, Diggings.Lode.Honey)),
        [1070] = Of((m, level) => m.Hollow(level, Diggings.Herb.Sleepy)),
        [1071] = Of((m, level) => m.Hollow(level, Diggings.Herb.Thunder)),
        [1072] = Of((m, level) => m.Hollow(level, Diggings.Herb.Frost)),
        [1073] = Of((m, level) => m.Hollow(level, Diggings.Herb.Giggle)),
    };

    /// <summary>
    /// Passes on the level alone and raises anything below 1, so a look of level 0 builds like
    /// level 1. The team colour has no effect, and there is no skeleton.
    /// </summary>
    private static Recipe Of(Action<MeshBuilder, int> build) => new((m, look) => build(m, Math.Max(1, look.Level)));
}
