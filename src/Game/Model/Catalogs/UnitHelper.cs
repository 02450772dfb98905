using Velmor.Rules.Definitions;

namespace Velmor.Model;

/// <summary>Finds unit definitions.</summary>
public static class UnitHelper
{
    /// <summary>The shared definition, whose figures are those of the player's level.</summary>
    public static Unit_Conf? GetUnitById(int pId) => Vars.MetaUnitsD.GetValueOrDefault(pId);

    public static Unit_Conf[] GetUnitsAll() => [.. Vars.MetaUnitsD.Values];

    /// <summary>A copy of the caller's own, fixed at a level.</summary>
    public static Unit_Conf? GetUnitByIdAndLevel(int pId, int pLevel) => GetUnitById(pId)?.AtLevel(pLevel);
}
