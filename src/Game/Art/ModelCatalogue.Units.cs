using Velmor.Engine.Models;

namespace Velmor.Art;

public static partial class ModelCatalogue
{
    private static Dictionary<int, Recipe> Units => new()
    {
        [6101] = new((m, look) => m.Soldier(look.Team), Biped.Instance),
        [6102] = new((m, look) => m.Guard(look.Team), Biped.Instance),
        [6104] = new((m, look) => m.Archer(look.Team), Biped.Instance),
        [6105] = new((m, look) => m.Boar(look.Team), Quadruped.Instance),
        [6114] = new((m, look) => m.Mage(look.Team), Biped.Instance),
        [6120] = new((m, look) => m.Bomber(look.Team), Biped.Instance),
    };
}
