using Velmor.Rules.Definitions;

namespace Velmor.Model;

/// <summary>Finds the definitions of fights against the computer.</summary>
public static class FightsDataHelper
{
    public static Fight_Conf? GetFightByID(int pId) => Vars.MetaFightD.GetValueOrDefault(pId);
}
