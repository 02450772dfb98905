using Velmor.Rules.Entities;

namespace Velmor.Model;

public static class UnitController
{
    /// <summary>The player's level of a unit: that of its tech.</summary>
    public static int GetLevelForUnit(int uId) => PlayerData.GetValueForID(uId + EntityIds.UnitToTech);
}
