using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.Fight.Scenery;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.LaneFight;
using Velmor.Rules.LaneFight.View;

namespace Velmor.LaneFight;

/// <summary>The scene of all lane fights. It shows them as any other fight, and on one machine of two it also runs them.</summary>
public static class LaneFightScene
{
    public const string Name = "PvPClient";

    public static Task Prepare(IProgress<float> progress) => FightField.Prepare(ArenaOf(LaneSession.Current!.FightId), LaneSession.Current.OwnSide);

    public static void Build(Scene scene)
    {
        var session = LaneSession.Current ?? throw new InvalidOperationException("No lane fight is arranged");
        var arena = Arena.Load(Path.Combine(GameResources.Folder, "arenas"), ArenaOf(session.FightId));
        var fight = new ToldFight(
            new()
            {
                FightId = session.FightId,
                Arena = arena,
                OwnSide = session.OwnSide,
                IsBetweenPlayers = !session.SinglePlayer,
                Unit = session.Unit,
                Level = session.LevelOf,
                Spell = kind => Vars.MetaSpellsD.GetValueOrDefault(kind),
                Deck = session.Units,
                Spells = session.Spells,
                EnemyDeck = [.. session.ComputerUnits.Where(kind => kind != 0)],
                EnergyTime = Vars.IncreaseEnergyTime,
            },
            session.Client.SendReliable);

        var match = new Node("Match") { Components = { new LaneClient(session, fight) } };
        if (session.Server != null)
            match.Add(new LaneHost(session, arena));
        if (session.SinglePlayer)
            match.Add(new RestWhileHidden());
        var hud = FightScene.BuildStage(scene, match);
        (hud.Clock, hud.StartCall, hud.CountsDown) = (MatchStats.LengthText, ("lane_go", 2.5f), LaneFightKinds.IsEven(session.FightId));
        hud.EndShows = LaneFightKinds.EndShows(session.FightId);
        match.Add(new Opening(() =>
        {
            FightScene.Show(fight, new(session.OpponentName, session.OpponentFace));
            hud.Hand.DropSounds = ("unit_spawnpoint", "waypoint_locked");
            var display = SceneManager.FindComponent<FightDisplay>()!;
            if (session.FightId == LaneFightKinds.Arena)
            {
                hud.Screen.Add(new EmojiesController(fight));
                if (!session.IsTrial)
                    match.Add(new FirstOrder(fight, display));
            }
            match.Add(new SurrenderHint(fight, hud));
            match.Add(new HealerClient(fight, display));
            match.Add(new SpentEnergy(fight, display));
            if (session.FightId == FightIds.FirstGuidedFight && match.Get<LaneHost>() is { } host)
                match.Add(new LaneLesson(fight, host, hud));
        }));
    }

    private static string ArenaOf(int fight) => ArenaNames.For(FightIds.TypeOf(FightIds.OfIsland(fight)) ?? FightTypeEnum.Arena, fight);

    /// <summary>Shows the fight once everything that shows it stands.</summary>
    private sealed class Opening(Action show) : Component
    {
        protected override void OnStarted() => show();
    }
}
