using Velmor.Rules.Definitions;

namespace Velmor.Model;

/// <summary>Finds tech definitions.</summary>
public static class TechDataHelper
{
    public static Tech_Config? GetTechByID(int pId) => Vars.MetaTechD.GetValueOrDefault(pId);
}
