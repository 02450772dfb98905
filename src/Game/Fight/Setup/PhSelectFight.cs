using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Velmor.Startup;
using Zurazar;

namespace Velmor.Fight;

/// <summary>The fight for which the player chooses units, and its beginning.</summary>
public static class PhSelectFight
{
    private const int KingSoup = 243, SoupOfAttack = 2;

    /// <summary>What the first guided fight is fought with, whatever was chosen.</summary>
    private static readonly int[] s_guidedCards = [6114, 6104, 6101, 6122, 6110];
    private const int GuidedSpell = 6005;

    static PhSelectFight()
    {
        Reset();
        GameLoop.OnReset(Reset);
    }

    /// <summary>Set by the screen that leads into the fight, as is <see cref="spFightId"/>.</summary>
    public static FightTypeEnum fightType { get; set; }

    /// <summary>As the fight itself numbers it; -1 for none.</summary>
    public static int spFightId { get; set; }

    /// <summary>Sets a fight against the computer that the player prepares for; an enemy of its own, and rewards, are added after.</summary>
    public static void Choose(FightTypeEnum type, int fightId)
    {
        (fightType, spFightId) = (type, fightId);
        var fights = Ph_SinglePlayerMainController.Instance;
        fights.SetFightRewards([]);
        fights.enemyUnits = [];
        fights.enemyUnitsLimits = [];
    }

    /// <summary>Begins the fight with what is selected; false when the player was told why not.</summary>
    public static async Task<bool> PrepeareFight()
    {
        if (!Garrison.AllUnitsSellected)
            return BuildingsController.Refuse(new("txtReminderMissing_25"));
        if (fightType is FightTypeEnum.AttackOnShip or FightTypeEnum.MonsterFight or FightTypeEnum.MonsterLava
            && (await HttpClient.SpendItem(KingSoup, SoupOfAttack) is not { } answer || answer.Contains("rror")))
        {
            return BuildingsController.Refuse(new("txtReminderMissing_4", KingSoup));
        }
        LoginFlow.loadWorldMap = SceneManager.Current?.Name == "WorldMap";
        FightOver.camPosBeforeFight = CameraMover.CM?.Goal;
        Vars.json_action = fightType.ToString();
        Log.Info($"NAMEOF FIGHTTYPE: {fightType}");
        // Nobody waits in the arena yet: the computer takes the other side.
        if (fightType == FightTypeEnum.Arena && !FightIds.IsGeneral(spFightId))
        {
            Ph_SinglePlayerMainController.CreatePvpBot();
            return true;
        }

        var fights = Ph_SinglePlayerMainController.Instance;
        fights.SetupSinglePlayerFight(spFightId);
        fights.ReadGarrisonData();
        if (spFightId == FightIds.FirstGuidedFight)
            (fights.playerCardIds, fights.PlayerSpell) = ([.. s_guidedCards], GuidedSpell);
        PreFightCanvas.instance.OpenPreFightLoadingScreen(fights.FightType, spFightId);
        return true;
    }

    /// <summary>Begins a fight that somebody has put together, at once. Its opponent is the controller's <see cref="Ph_SinglePlayerMainController.Custom"/>.</summary>
    /// <param name="arena">The arena's place among <see cref="ArenaNames.All"/>.</param>
    /// <param name="spell">-1 for none.</param>
    public static void PrepareCustomFight(IReadOnlyList<int> units, IReadOnlyList<int> levels, int arena, int spell)
    {
        Choose(FightTypeEnum.CustomFight, arena);
        Vars.json_action = "CUSTOM FIGHT";
        FightOver.camPosBeforeFight = CameraMover.CM?.Goal;
        var fights = Ph_SinglePlayerMainController.Instance;
        fights.FightType = FightTypeEnum.CustomFight;
        (fights.playerCardIds, fights.PlayerCardLevels, fights.PlayerSpell) = ([.. units], [.. levels], spell);
        fights.SetupSinglePlayerFight(arena);
        SceneManager.LoadAsync(FightScene.Name);
    }

    private static void Reset() => (fightType, spFightId) = (FightTypeEnum.Arena, FightOver.NoFight);
}
