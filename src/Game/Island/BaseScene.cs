using Velmor.Analytics;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Island.Scenery;
using Velmor.Net;
using Velmor.Reports;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>The scene "Base": the player's own island.</summary>
public static class BaseScene
{
    private static bool s_wasHere;

    static BaseScene() => GameLoop.OnReset(() => s_wasHere = false);

    public static Task Prepare(IProgress<float> progress) =>
        Task.WhenAll(IslandScenery.Prepare(), SlotModel.PrepareVillage(progress));

    /// <param name="themes">Add the ways from the island into other parts of the game.</param>
    public static void Build(Scene scene, params ReadOnlySpan<Action<Scene, UIController, CameraClickOnObject>> themes)
    {
        scene.Add(new Node("Camera") { Position = new(0, 0, 0.6f), Components = { new Camera() } });
        scene.Add(new Node("Music") { Components = { new SceneMusic { Music = "island", Ambience = "waves" } } });
        scene.Add(new Node("Gulls")
        {
            Components = { new SceneSound { Names = ["SeaGullAudio", "SeaGullAudio2"], After = 25, Every = 70, Spread = 0.6, Gain = 0.4f } },
        });
        IslandScenery.AddTo(scene);
        scene.Add(new Node("Harbour")
        {
            Tag = IslandEntries.Harbour,
            Position = new(1.7f, 0.5f, 11.4f),
            Components = { new BoxCollider { Size = new(17, 1, 2.4f) }, new Padlock(IslandEntries.Harbour, new(3.4f, 1, 1.2f)) },
        });
        scene.Add(new Node("Statues") { Components = { new Statues() } });
        scene.Add(new Node("Talent tree") { Components = { new TalentGarden() } });
        scene.Add(new Node("Buildings") { Components = { new BuildingsController() } });
        var hub = HomeScreen.AddTo(scene);
        scene.Add(new Node("Work") { Components = { new WorkNews(hub), new RaidNews(hub) } });
        var island = IslandControls.AddTo(scene);
        CabinetPanel.OfferOn(hub);
        island.Entries.Add(IslandEntries.TalentTree, _ => hub.SkillTreePanOn());
        foreach (var addTo in themes)
            addTo(scene, hub, island);
        scene.Add(new Node("Connection") { Components = { new WebExceptionReseter(), new AnalyticsController() } });
        if (s_wasHere)
            return;
        s_wasHere = true;
        ReportBug.SendLogManual("BASE", "");
    }
}
