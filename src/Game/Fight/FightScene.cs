using Velmor.Analytics;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Fight.Scenery;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>The scene "PvP_Photon", in which every fight is fought. It stays empty until somebody starts one.</summary>
public static class FightScene
{
    public const string Name = "PvP_Photon";

    /// <summary>Bars and numbers lie below the rest of the interface.</summary>
    private const int MarksOrder = -10;

    /// <summary>Builds the field of the fight that is set up.</summary>
    public static Task Prepare(IProgress<float> progress) =>
        FightField.Prepare(ArenaNames.For(FightLaunch.Current.Type, FightLaunch.Current.FightId), ConnectionLogic.Current?.OwnSide ?? 0);

    /// <summary>Shows a fight, whoever decides it, in the scene that is open. Its units are still to come.</summary>
    public static void Show(IFight fight, OpponentLook opponent)
    {
        SceneManager.FindComponent<FightDisplay>()!.Show(fight);
        SceneManager.FindComponent<UnitOrders>()!.Follow(fight);
        SceneManager.FindComponent<PvpEnvironmentControll>()!.Show(fight, opponent);
        AnalyticsHelper.Helper.FightStart(fight.FightId);
        fight.Happened += (in FightEvent happened) =>
        {
            if (happened.Kind == FightEventKind.Ended)
                AnalyticsHelper.Helper.FightEnd(fight.FightId, fight.Ending!.Result == FightResult.WON);
        };
    }

    public static void Build(Scene scene)
    {
        if (ConnectionLogic.Current is { } line)
        {
            BuildStage(scene, new Node("Match") { Components = { new DuelMatch(line) } });
            return;
        }
        var match = new Ph_SinglePlayerMatchController();
        match.Prepared += battle => Show(battle, OpponentLook.Of(battle.Setup));
        BuildStage(scene, new Node("Match") { Components = { match, new RestWhileHidden() } });
    }

    /// <summary>Builds what shows a fight.</summary>
    /// <param name="match">Whatever runs the fight or hears of it.</param>
    public static PvpEnvironmentControll BuildStage(Scene scene, Node match)
    {
        var view = new PvPCameraDragControll();
        var marks = new Overlay { KeepsDirection = true };
        var edge = new Overlay { KeepsDirection = true };
        var display = new FightDisplay(view, marks);
        var screen = new UiRoot();
        var hud = new PvpEnvironmentControll(display, view, screen);
        var orders = new UnitOrders(display, view);
        view.IsBlocked = () => orders.IsGiving || Ph_SinglePlayerDeckHandler.playerDraggingCard || phSpellCardMover.isDraggingSpell;
        match.Add(new SceneMusic { Music = "fight" });
        scene.Add(match);
        scene.Add(new Node("Refusals") { Components = { new RefusalNotices() } });
        scene.Add(new Node("View") { Components = { view } });
        scene.Add(new Node("Battle") { Components = { orders, display } });
        scene.Add(new UiRoot(MarksOrder) { marks, edge });
        scene.Add(screen);
        scene.Add(new Node("Interface") { Components = { hud, new EdgeMarks(display, view, edge) } });
        return hud;
    }
}
