using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Ui;

namespace Velmor.LaneFight;

/// <summary>The arena's way to the fights in which troops obey. The first time General Green shows how.</summary>
internal static class LaneDoor
{
    /// <summary>Whoever left it half way finds it here again.</summary>
    private static bool HasSeenLesson =>
        StoredSettings.GetInt(Vars.WonTutorialPref) > 0 || PlayerData.GetValueForID(TokenIds.TokenLaneLesson) > 0;

    public static void Enter()
    {
        if (Vars.blockArena)
            Refusal.Raise(Refusal.Closed);
        else if (!HasSeenLesson)
            LobbyScene.Open(FightIds.FirstGuidedFight);
        else if (LaneRules.AreNew)
            UIController.uic!.Show(static () => new LaneRules(Prepare));
        else
            Prepare();
    }

    /// <summary>To the arena's window.</summary>
    public static void Return()
    {
        StoredSettings.Set(Vars.prefOpenPreArena, 1);
        SceneManager.Load("LoginNew");
    }

    private static void Prepare()
    {
        FriendlyFights.Last = null;
        FightLaunch.Begin(FightTypeEnum.Arena, 0).IsInLanes = true;
        GarrisonPanel.Prepare();
    }
}
