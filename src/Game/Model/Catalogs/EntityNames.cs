using System.Globalization;
using Velmor.Rules.Entities;

namespace Velmor.Model;

/// <summary>What things are called in the player's language.</summary>
public static class EntityNames
{
    public static string Of(int id) => Vars.read_lok(KeyOf(id));

    /// <summary>"Farm: Level 6".</summary>
    /// <param name="level">As screens show it, from 1.</param>
    public static string AtLevel(int building, int level) => $"{Of(building)}: {Vars.read_lok("txtInfoPanelLevel")} {level}";

    public static string KeyOf(int id)
    {
        string number = id.ToString(CultureInfo.InvariantCulture);
        return EntityKinds.Of(id) switch
        {
            ItemTypeE.BUILDING => Vars.bnameext + (BuildingDataHelper.GetBuildingDataByID(id)?.name ?? number),
            ItemTypeE.UNIT => "unit_" + number,
            ItemTypeE.SPELL => "spell_name_" + number,
            ItemTypeE.TECH => "tech_" + number,
            ItemTypeE.RECIPE => "recipe_" + number,
            _ => "resource_" + number,
        };
    }
}
