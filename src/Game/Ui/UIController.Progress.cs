using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Ui;

/// <summary>The player's progress: finished work, new levels, and what the helpers have to say.</summary>
public partial class UIController
{
    private const string ShownLevelKey = "lastshownlvl";

    /// <summary>A helper has something to say, and waits for the player to have read it.</summary>
    public bool IsSpeaking => Narrator.IsSpeaking;

    /// <summary>Order that the helper speaks of.</summary>
    public int orderId { get; private set; }

    /// <summary>The player sees that there is a new level.</summary>
    public static event Action? LevelCelebrated;

    /// <summary>Celebrates the new level as soon as nothing covers the island.</summary>
    public void LvlUpOn() => CelebrateWhenFree(CelebrateLevel);

    /// <param name="create">Null for what is no news any more when its turn comes.</param>
    public void CelebrateWhenFree(Func<Celebration?> create) => Run(Celebrate(create));

    public void LvlUpOnTalents() => Run(Remind("txtReminderExp", EntityIds.SkillPoints, 1, SkillTreePanOn, static () => PlayerData.PlayerSkillPoints > 0));

    public void PirateNotifOn()
    {
        GameAudio.Play("pirates_near");
        Run(Remind("txtReminderPirate", 0, 0));
    }

    /// <param name="open">Shows the board on which they stand.</param>
    public void OrdersLvlUp(Action open) => Run(Remind("txtReminderOrder", BuildingIds.Headquarters, 1, open));

    /// <summary>A helper says something; nothing else speaks up before the player has read it.</summary>
    /// <param name="pText">Key of the text.</param>
    public void NpcStart(int pNpcId, string pText, int pOrderId)
    {
        orderId = pOrderId;
        // An order deserves more than a remark.
        Narrator.Say(Speaker.Of(pNpcId), Vars.read_lok(pText), isLarge: pOrderId > 0, () => { });
    }

    public void NpcClose() => Narrator.Clear();

    private void ShowProgress(string source)
    {
        CheckLevel();
        SetPwrPoints();
    }

    private void CheckLevel()
    {
        if (!IsSceneReady())
            return;
        int level = PlayerData.ShownLevel;
        // Levels are also won in fights, away from the island.
        int shown = StoredSettings.GetInt(ShownLevelKey);
        StopRoutine(ShownLevelKey);
        if (shown == 0 || level < shown)
        {
            StoredSettings.Set(ShownLevelKey, level);
        }
        else if (level > shown)
        {
            // Whoever goes to the next fight before the island was free is celebrated when he is back.
            Run(ShownLevelKey, Celebrate(() =>
            {
                LvlUpOnTalents();
                return CelebrateLevel();
            }));
        }
    }

    private static Celebration CelebrateLevel()
    {
        StoredSettings.Set(ShownLevelKey, PlayerData.ShownLevel);
        LevelCelebrated?.Invoke();
        return Celebration.OfPlayerLevel(PlayerData.ShownLevel);
    }

    private IEnumerator Celebrate(Func<Celebration?> create)
    {
        yield return new WaitForUIPanelDisappear();
        yield return Wait.Seconds(0.2);
        yield return new WaitForUIPanelDisappear();
        if (create() is { } celebration)
            Modals.Open(celebration);
    }

    private IEnumerator Remind(string key, int picture, double delay, Action? leads = null, Func<bool>? isStillNews = null)
    {
        yield return Wait.Seconds(delay);
        InfofinishOn(Vars.read_lok($"{key}title"), Vars.read_lok($"{key}body"), picture, leads, isStillNews);
    }
}
