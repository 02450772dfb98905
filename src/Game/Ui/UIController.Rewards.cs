using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Ui;

/// <summary>Rewards come from many places at once; here they queue, first come, first served.</summary>
public partial class UIController
{
    /// <summary>A synchronisation that failed never ends; rewards go on without it.</summary>
    private const double SynchronisationSeconds = 4;

    /// <summary>By village: somebody else may be the next to come home.</summary>
    private static readonly List<(int Village, Action<UIController> Tell)> s_untold = [];

    /// <summary>Tickets handed out.</summary>
    public int modernCounterStart { get; private set; }

    /// <summary>Rewards shown and closed; the next ticket may show.</summary>
    public int modernCounterEnd { get; private set; }

    /// <summary>The reward whose turn it is has not been closed yet.</summary>
    public bool modernPanelAlreadyShowing { get; private set; }

    /// <summary>Shows a reward when its turn has come.</summary>
    /// <param name="pText">Name of the order that brought it.</param>
    /// <param name="chest">The chest that it comes out of; orders have one of their own.</param>
    /// <param name="pWait">Also waits until no other window is open.</param>
    public void SetNewCards(string pText, IEnumerable<GameEntity> pEnt, bool pWait = true, bool order = false, bool tradeReward = false, int chest = 0)
        => Run(ShowInTurn(pText, [.. pEnt], pWait, order, tradeReward, order ? EntityIds.FirstChest : chest));

    /// <summary>Welcomes a unit as soon as nothing covers the island: a super unit, or the first of its kind.</summary>
    public void SuperCraftOn(int pId)
    {
        string greeting = Vars.read_lok(UnitHelper.GetUnitById(pId) is { super: true } ? "txtCongratsUnit" : "txtCongratsUnitFirst");
        Run(Welcome(greeting, pId));
    }

    private static IEnumerator Welcome(string greeting, int unit)
    {
        yield return Wait.While(static () => PlayerData.IsSyncing);
        yield return new WaitForUIPanelDisappear(showsOverQuests: true);
        RewardPanelLogic.MakeRewards(greeting, [new GameEntity(unit, 1)], RewardPanelLogic.panelType.discovery);
    }

    /// <summary>The reward on screen was closed, or could not be shown: the next one may come.</summary>
    internal void EndTurn()
    {
        modernPanelAlreadyShowing = false;
        modernCounterEnd++;
    }

    /// <summary>
    /// Shows the player something on the present island or, while there is none, on the next one: the server may answer when the
    /// connection was lost meanwhile, and all is gone that he saw when he pressed.
    /// </summary>
    public static void AtHome(Action<UIController> tell)
    {
        if (uic is { } hub)
            tell(hub);
        else
            s_untold.Add((PlayerData.PlayerBaseID, tell));
    }

    private void TellMissedAnswers()
    {
        foreach (var (_, tell) in s_untold.Where(static missed => missed.Village == PlayerData.PlayerBaseID).ToArray())
            tell(this);
        s_untold.Clear();
    }

    private IEnumerator ShowInTurn(string title, List<GameEntity> rewards, bool waits, bool isOrder, bool isTrade, int chest)
    {
        int myTurn = ++modernCounterStart;
        yield return Wait.Until(() => modernCounterEnd + 1 == myTurn);
        modernPanelAlreadyShowing = true;
        do
        {
            if (waits)
                yield return new WaitForUIPanelDisappear(showsOverQuests: true);
            double patience = Time.RealNow + SynchronisationSeconds;
            yield return Wait.While(() => PlayerData.bulkSyncing && Time.RealNow < patience);
        }
        // A window may have opened during the synchronisation.
        while (waits && !new WaitForUIPanelDisappear(showsOverQuests: true).IsOver());

        var type = isTrade ? RewardPanelLogic.panelType.trade : isOrder ? RewardPanelLogic.panelType.order : RewardPanelLogic.panelType.basic;
        try
        {
            RewardPanelLogic.MakeRewards(title, rewards, type, chest, () =>
            {
                if (isOrder)
                    UnifiedAnalyticsHelper.SendFirst(Vars.prefFirstCloseOrderRewards, "First_CloseOrderP_t");
                EndTurn();
            });
        }
        catch (Exception error)
        {
            // One reward without a picture must not hold back all others.
            Log.Error(error, "showing a reward");
            EndTurn();
        }
    }
}
