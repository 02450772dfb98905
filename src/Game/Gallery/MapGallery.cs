using System.Collections;
using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.Market;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.World;
using Velmor.Ui;
using Velmor.World;

namespace Velmor.Gallery;

/// <summary>The world map with one of its windows: "Map Enemy" and its like.</summary>
public static class MapGallery
{
    private static readonly (string Name, Action Open)[] s_scenes =
    [
        ("Enemy", static () => Open(isScouted: false)),
        ("Scouted", static () => Open(isScouted: true)),
        ("Without soup", static () => FilmOfferPanel.Offer("kingsoup", "txtReminderMissing_7",
            otherwise: Refusal.NoSoup(KingSoup.ToAttack)).LogFailure()),
        ("Missions", static () => SceneManager.Current!.Add(new Node("Impatience") { Components = { new MissionCall() } })),
        ("Flight", static () => MapEntries.Ways.FlyHome()),
    ];

    public static void Register()
    {
        foreach (var (name, open) in s_scenes)
        {
            SceneManager.Register($"Map {name}", scene =>
            {
                WorldMapScene.Build(scene, MapEntries.Ways);
                scene.Add(new Node("Opener") { Components = { new Opener(open) } });
            }, WorldMapScene.Prepare);
        }
    }

    /// <summary>Whether a scene shows the map, which belongs to a player.</summary>
    public static bool Has(string scene) =>
        scene.Equals(WorldMapScene.Name, StringComparison.OrdinalIgnoreCase)
            || s_scenes.Any(entry => scene.Equals($"Map {entry.Name}", StringComparison.OrdinalIgnoreCase));

    private static void Open(bool isScouted)
    {
        var enemy = SceneManager.FindComponent<WorldMapEnemy>()!;
        if (isScouted)
            EnemyLoot.Draw(enemy.Data, Vars.MetaFightD, new FightRandom(1));
        enemy.IsScouted = isScouted;
        new ScoutInfo(enemy, MapEntries.Ways).Open();
    }

    /// <summary>Opens the missions once the server has given some.</summary>
    private sealed class MissionCall : Component
    {
        protected override void OnStarted() => Run(Call());

        private static IEnumerator Call()
        {
            var hub = UIController.uic!;
            var panels = hub.Screen.SelfAndDescendants().OfType<WMMissionsGraphicController>().Single();
            while (!panels.Any)
            {
                hub.NpcClose();
                yield return null;
            }
            panels.Slide(isOut: true);
        }
    }

    private sealed class Opener(Action open) : Component
    {
        protected override void OnStarted() => open();
    }
}
