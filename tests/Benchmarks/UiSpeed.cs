/*
 * Times interface frames twice, once painted into memory by the processor and once through OpenGL
 * into an offscreen window. Run hands Measure a draw action for each way; Measure builds a scene
 * of two panels and passes Report one kind of change at a time. Report applies the change, runs a
 * Frame and times both together, so the figures include update and layout as well as drawing. The
 * cases share one scene and run in order, and each starts from what the one before left behind.
 */
using System.Diagnostics;
using System.Globalization;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Startup;

namespace Velmor.Benchmarks;

/// <summary>What the interface costs in a frame, with a window full of widgets, by the processor and by OpenGL.</summary>
internal static class UiSpeed
{
    private const int Width = 1280;
    private const int Height = 720;
    private const int Frames = 200;

    public static void Run()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Localization.ReadXml();
        using (var surface = PaintSurface.Create(Width, Height))
        {
            Measure("the processor", () =>
            {
                // The surface is kept from frame to frame, so the old picture has to be wiped
                // first.
                surface.Canvas.Clear();
                UiRoot.Draw(surface.Canvas);
            });
        }
        using var window = new SdlWindow(new WindowOptions("Benchmark", Width, Height) { Offscreen = true });
        using var renderer = new Renderer(window.GlProc);
        using var screen = new SkiaScreen(renderer, window.GlProc);
        Measure("OpenGL", () =>
        {
            screen.Draw(Width, Height, UiRoot.Draw);
            // Waits until the graphics work is finished; otherwise the clock would stop when the
            // commands are merely handed over.
            screen.Context.Submit(true);
        });
    }

    private static void Measure(string where, Action draw)
    {
        var counter = new Label("0", Theme.Heading);
        var list = new ListView<int, BenchmarkRow>(60, (row, number) => row.Title.Text = $"Offer {number}")
        {
            Items = [.. Enumerable.Range(1, 200)],
            Height = 400,
        };
        var quests = new ListView<LiveQuest, QuestItemInList>(QuestItemInList.RowHeight, static (card, quest) => card.SetCard(quest))
        {
            Items = [.. (GameJson.Read<QuestMetaNew[]>(GameResources.Text("definitions/quests.json") ?? "[]"))
                .Select(static quest => new LiveQuest(quest, QuestStatusE.active, 1, 5))],
            Height = 500,
        };
        SceneManager.Register("benchmark", scene => scene.Add(new UiRoot
        {
            new Panel("Market") { Width = 700, Children = { counter, list } },
            new Panel("Quests") { Width = 800, Children = { quests } },
        }));
        _ = SceneManager.Load("benchmark");
        // One step and one frame before the first report, so that showing the scene for the first
        // time is not part of it.
        GameLoop.Step();
        Frame(draw);

        Console.WriteLine($"Milliseconds a frame, drawn by {where}: middle and slowest of {Frames}");
        Report("nothing changes", draw, _ => { });
        Report("one text changes", draw, i => counter.Text = $"{i}");
        // Moves nine units a frame, from 0 to 1791 in the last of 200 frames, so new rows keep
        // coming into view.
        Report("a list of 200 rows scrolls", draw, i => list.ScrollTo(i * 9 % 10000));
        Report("a list of all quests scrolls", draw, i => quests.ScrollTo(i * 9 % 20000));
        Report("a window opens", draw, i =>
        {
            // Closes the window of the previous frame, so they do not pile up. This, building the
            // new one and the extra step of 0.3 s all count in the measured time.
            if (Modals.Top is Panel open)
                open.Destroy();
            new Panel("Barracks")
            {
                new Row { new Button("Train") { Price = 120 }, new Button("Upgrade"), new ItemTile("gold") },
                new Label($"Level {i}"),
            }.Open();
            GameLoop.Step(0.3);
        });
    }

    private static void Report(string what, Action draw, Action<int> change)
    {
        // Twenty frames outside the measurement let compilation and caches settle. The numbering
        // then starts again at 0.
        for (var i = 0; i < 20; i++)
        {
            change(i);
            Frame(draw);
        }
        var times = new double[Frames];
        for (var i = 0; i < Frames; i++)
        {
            var watch = Stopwatch.StartNew();
            change(i);
            Frame(draw);
            times[i] = watch.Elapsed.TotalMilliseconds;
        }
        // Once sorted, index 100 of 200 is the middle and the last is the slowest. A middle value
        // is not pulled up by a few slow frames, as an average would be.
        Array.Sort(times);
        Console.WriteLine($"  {what,-28} {times[Frames / 2],6:0.00}  {times[^1],6:0.00}");
    }

    private static void Frame(Action draw)
    {
        // The step comes first so that the change just made is in the picture that gets drawn.
        GameLoop.Step();
        draw();
    }

    private sealed class BenchmarkRow : Box
    {
        public BenchmarkRow()
        {
            Padding = 6;
            Add(new Row { new ItemTile("gold", size: 44), Title, new Spacer(), new Button { Price = 120 } });
        }

        /// <summary>
        /// The initializer runs before the constructor's body, so the label already exists when it
        /// is added to the row there. The list then writes its text through this property.
        /// </summary>
        public Label Title { get; } = new("", Theme.Heading);
    }
}
