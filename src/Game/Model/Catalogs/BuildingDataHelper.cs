using Velmor.Rules.Definitions;

namespace Velmor.Model;

/// <summary>Finds building definitions.</summary>
public static class BuildingDataHelper
{
    public static Building_Config? GetBuildingDataByID(int pId) => Vars.MetaBuildingD.GetValueOrDefault(pId);

    /// <summary>The first building that offers a recipe; 0 when none does.</summary>
    public static int GetBuildingIDByRecepieID(int pRecepieId) =>
        Vars.MetaBuildingD.Values.FirstOrDefault(building => building.recipe.Any(offer => offer.id == pRecepieId))?.id ?? 0;
}
