using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Model;

public partial class UnitController
{
    /// <summary>The player's level of a unit: that of its tech.</summary>
    public static int GetLevelForUnit(int uId) => GameEntityStorage.Instance.Get(uId + EntityIds.UnitToTech)?.Amount ?? 0;
}
