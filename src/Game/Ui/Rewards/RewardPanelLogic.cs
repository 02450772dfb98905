using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Ui;

/// <summary>Shows what the player got. It grants nothing: whoever calls it has done that already.</summary>
public static class RewardPanelLogic
{
    public enum panelType
    {
        basic,
        order,
        trade,

        /// <summary>Things that the player can make from now on, not things to have.</summary>
        discovery,
    }

    /// <summary>Presents rewards card by card.</summary>
    /// <param name="ordername">Name of the order or of the discovery; the others show none.</param>
    /// <param name="chestId">A chest that is opened first; 0 for none.</param>
    /// <param name="closed">Called once when the player has seen everything, or something else has closed it.</param>
    public static void MakeRewards(string ordername, IReadOnlyList<GameEntity> ge, panelType pType, int chestId = 0, Action? closed = null)
    {
        var cards = ge.Where(HasCard).ToList();
        int chest = chestId is >= EntityIds.FirstChest and <= EntityIds.LastChest ? chestId : 0;
        if (cards.Count == 0 && chest == 0)
        {
            End(closed);
            return;
        }
        Modals.Open(new RewardShow(ordername, cards, pType, chest), canClose: false, () => End(closed));
    }

    /// <summary>How many cards of a troop its next level takes; -1 for what has none.</summary>
    public static int GetMyNextCost(int TypeId)
    {
        if (EntityKinds.Of(TypeId) != ItemTypeE.UNIT || TechDataHelper.GetTechByID(TypeId + EntityIds.UnitToTech) is not { } tech)
            return -1;
        int next = Math.Max(UnitController.GetLevelForUnit(TypeId) + 1, 1);
        return next < tech.max_level ? tech.level_price.ElementAtOrDefault(next)?.items.Find(item => item.id == TypeId)?.amount ?? -1 : -1;
    }

    /// <summary>Recipes and techs show where they are used.</summary>
    private static bool HasCard(GameEntity reward) => reward.ID is not (>= 2001 and <= 2999 or >= 7001 and <= 7999);

    private static void End(Action? closed)
    {
        closed?.Invoke();
        PlayerData.SyncEntitesWithServerData("CloseRewardPanel").LogFailure();
    }
}
