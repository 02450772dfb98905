using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Reports;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.World;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight;

/// <summary>The fight for which the player chooses units, and its beginning.</summary>
public static class PhSelectFight
{
    /// <summary>What the first guided fight is fought with, whatever was chosen.</summary>
    private static readonly int[] s_guidedCards = [6114, 6104, 6101, 6122, 6110];

    public static FightTypeEnum fightType { get => FightLaunch.Current.Type; set => FightLaunch.Current.Type = value; }

    /// <summary>As the fight itself numbers it; -1 for none.</summary>
    public static int spFightId { get => FightLaunch.Current.FightId; set => FightLaunch.Current.FightId = value; }

    /// <summary>
    /// A friend is agreed on, or somebody will be looked for. Nobody else comes to a server of the player's own, and lanes
    /// have a lobby of theirs.
    /// </summary>
    public static bool MayMeetPlayer => !EmbeddedServer.IsUsed && !FightLaunch.Current.IsInLanes && (FightLaunch.Current.Friend > 0
        || fightType == FightTypeEnum.Arena && !FightIds.IsGeneral(spFightId) && FightOver.CurrentArenaType != ArenaType.EasyBots);

    /// <summary>Begins the fight with what is selected; false when the player was told why not.</summary>
    public static async Task<bool> PrepeareFight()
    {
        if (!Garrison.AllUnitsSellected)
            return Refusal.Raise(new("txtReminderMissing_25"));
        if (AttackFee.IsDue && await AttackFee.Pay() is not true and var isPaid)
            return Refusal.Raise(isPaid is null ? Refusal.Server : Refusal.NoSoup(KingSoup.ToAttack));
        if (fightType == FightTypeEnum.PirateAttack && !Vars.tutorialMode && await HttpClient.EngagePirates() is var engaged && engaged.IsRefusal())
            return Refusal.Raise(engaged.IsJudged() ? new("pirates_gone") : Refusal.Server);
        if (fightType == FightTypeEnum.Arena && (FightLaunch.Current.IsInLanes || !Vars.pVersion) && FightEntries.InLanes is { } inLanes)
        {
            inLanes(Math.Max(0, spFightId));
            return true;
        }

        if (FightLaunch.Current.Friend > 0 && !EmbeddedServer.IsUsed)
        {
            RememberPlace();
            Ph_SinglePlayerMainController.Instance.ReadGarrisonData();
            _ = SceneManager.Load(PhUIController.Scene);
            return true;
        }

        if (fightType == FightTypeEnum.Arena && !FightIds.IsGeneral(spFightId))
        {
            RememberPlace();
            Ph_SinglePlayerMainController.Instance.ReadGarrisonData();
            // Where nobody is looked for, the computer takes the other side at once.
            if (!MayMeetPlayer)
            {
                // While the arena is prepared nobody may press his way into another fight.
                UIController.uic?.OpenLoadingScreen();
                Ph_SinglePlayerMainController.CreatePvpBot();
            }
            else
            {
                _ = SceneManager.Load(OpponentScene.Name);
            }
            return true;
        }

        Ph_SinglePlayerMainController.Instance.ReadGarrisonData();
        BeginFight();
        return true;
    }

    /// <summary>Leads into the fight that is prepared, whatever lies in the garrison.</summary>
    public static void BeginFight()
    {
        RememberPlace();
        var fights = Ph_SinglePlayerMainController.Instance;
        fights.SetupSinglePlayerFight(spFightId);
        if (spFightId == FightIds.FirstGuidedFight)
        {
            (FightLaunch.Current.Cards, FightLaunch.Current.Spell) = ([.. s_guidedCards], (int)SpellTypeE.Heal);
            ReportBug.SendTutorialManual("e2");
        }
        PreFightCanvas.instance.OpenPreFightLoadingScreen(fights.FightType, spFightId);
    }

    /// <summary>Begins a fight that somebody has put together, at once.</summary>
    /// <param name="opponent">Null has the arena stand empty.</param>
    /// <param name="arena">The arena's place among <see cref="ArenaNames.All"/>.</param>
    /// <param name="spell">-1 for none.</param>
    public static void PrepareCustomFight(CustomFight? opponent, IReadOnlyList<int> units, IReadOnlyList<int> levels, int arena, int spell)
    {
        var launch = FightLaunch.Begin(FightTypeEnum.CustomFight, arena);
        (launch.Action, launch.Custom, launch.ViewBefore) = ("CUSTOM FIGHT", opponent, CameraMover.CM?.Goal);
        (launch.Cards, launch.CardLevels, launch.Spell) = ([.. units], [.. levels], spell);
        Ph_SinglePlayerMainController.Instance.SetupSinglePlayerFight(arena);
        SceneManager.LoadAsync(FightScene.Name);
    }

    /// <summary>Where the player leads out of the fight again.</summary>
    internal static void RememberPlace()
    {
        LoginFlow.loadWorldMap = SceneManager.Current?.Name == "WorldMap";
        FightOver.camPosBeforeFight = CameraMover.CM?.Goal;
        UnifiedAnalyticsHelper.TrySendEvent("Enter Fight");
        // The second one tells who came back for more.
        if (StoredSettings.GetInt(Vars.prefFirstExitFBtn) > 0)
            UnifiedAnalyticsHelper.SendFirst(Vars.prefFirstReturnToBase, "First_ReturnToBase_t");
        UnifiedAnalyticsHelper.SendFirst(Vars.prefFirstRdyBtnF, "First_ReadyBtn_Fight_t");
        Log.Info($"NAMEOF FIGHTTYPE: {fightType}");
    }
}
