using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Model;

public static class UnitController
{
    /// <summary>Bosses and what others bring along.</summary>
    private static readonly int[] s_notForPlayers = [6116, 6117, 6118, 6123, 6124, 6127];

    /// <summary>All units that a player can ever lead.</summary>
    public static IEnumerable<int> PlayersUnits => Vars.MetaUnitsD.Keys.Order().Except(s_notForPlayers);

    public static bool IsResearched(int uId) => GameEntityStorage.Instance.Get(uId + EntityIds.UnitToTech) is not null;

    /// <summary>Whether this is a troop that cannot be taken into a fight yet, however many of it the player has.</summary>
    public static bool IsLocked(int item) => EntityKinds.Of(item) == ItemTypeE.UNIT && !IsResearched(item);

    /// <summary>The player's level of a unit: that of its tech.</summary>
    public static int GetLevelForUnit(int uId) => PlayerData.GetValueForID(uId + EntityIds.UnitToTech);
}
