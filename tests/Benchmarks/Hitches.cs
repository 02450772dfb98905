using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Gallery;
using Velmor.Island;
using Velmor.Rules.Records;

namespace Velmor.Benchmarks;

/// <summary>
/// How long the picture stands still at the moments when much changes at once, in milliseconds of the main thread's own
/// work. What drawing costs without a graphics card counts with LP_NUM_THREADS=0 in the environment.
/// </summary>
internal sealed class Hitches(PlayedGame game)
{
    private const int Rounds = 5, Frames = 60, MostFrames = 400;

    /// <param name="what">"home", "buildings", "windows" or the names of some windows; all three without any.</param>
    public static void Run(string[] what)
    {
        using var game = new PlayedGame();
        game.EnterIsland();
        var hitches = new Hitches(game);
        hitches.Show("first sight");
        if (what is [] or ["buildings"])
            hitches.ChangeBuildings();
        if (what is [] or ["home"])
            hitches.ComeHome();
        if (what is not (["home"] or ["buildings"]))
            hitches.OpenWindows(what is [] or ["windows"] ? null : what);
    }

    /// <summary>Each building as it looks a level higher.</summary>
    private void ChangeBuildings()
    {
        foreach (var building in BuildingsController.spawnedBuildings.ToArray())
        {
            building.SetBuildingValues(new BulkBuilding { id = building.Id, level = building.CurrentLvl + 1, status = "idle" });
            Show($"changed {building.BuildingName}");
        }
    }

    private void ComeHome()
    {
        for (int round = 0; round < Rounds; round++)
        {
            Ph_SinglePlayerMainController.Instance.SetupSinglePlayerFight(0);
            game.Await(SceneManager.LoadAsync(FightScene.Name));
            Show("fight", game.App.Times);
            game.Await(SceneManager.LoadAsync("Base"));
            Show("home from a fight", game.App.Times);
        }
    }

    private void OpenWindows(string[]? names)
    {
        foreach (string name in VillageGallery.Names.Distinct().Where(name => names is null || names.Any(name.EndsWith)))
        {
            game.Await(SceneManager.LoadAsync(name));
            for (int i = 0; i < MostFrames && (VillageGallery.IsOpening || Modals.Top is null); i++)
            {
                game.App.Frame(1 / 60.0);
                Thread.Sleep(1);
            }
            Show(name, tidies: false); // Without the scene's own first frame.
        }
    }

    /// <param name="what">For the reader.</param>
    /// <param name="first">The frame that has brought it.</param>
    /// <param name="tidies">Whether what the last scene left counts. Windows have a scene each only here.</param>
    private void Show(string what, FrameTimes first = default, bool tidies = true)
    {
        var slowest = first;
        for (int i = 0; i < Frames; i++)
        {
            game.App.Frame(1 / 60.0);
            var times = tidies ? game.App.Times : game.App.Times with { TidyingUp = 0 };
            if (times.Total > slowest.Total)
                slowest = times;
            Thread.Sleep(1); // What is made beside the game comes a few frames later.
        }
        Console.WriteLine($"{slowest.Total,5:F0} ms  {what,-28} {slowest}");
    }
}
