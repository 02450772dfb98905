/*
 * Plays the game with random input and prints the memory of the process after each minute of game
 * time. Run alternates between the island and a fight; its local Play performs one Act and one
 * long frame at a time and moves the clock on. Act chooses a gesture, and Send turns its place
 * into pixels before Give offers it to the interface and then to the world. The seed is fixed, but
 * loading runs in the background, so two runs need not match exactly.
 */
using System.Diagnostics;
using System.Globalization;
using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;

namespace Velmor.Benchmarks;

/// <summary>
/// Somebody presses everything, drags, zooms and rushes into fights and home again, faster than time. What the process
/// holds in memory must level off: an evening of play fits into it.
/// </summary>
internal static class WildPlay
{
    // Long enough for a window to open: each frame somebody presses something new.
    private const double FrameSeconds = 0.3;
    private const int SecondsInFight = 40, SecondsAtHome = 50;

    public static void Run(int minutes)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        var random = new Random(7);
        using var game = new PlayedGame();
        game.EnterIsland();
        // Pictures of all things are made in quiet moments; a player has those in his first minute.
        Rest(game, minutes: 1);
        Report(0);
        double now = 0;
        // Shares the clock now with the loop below, which only moves here: loading and resting
        // take none of it. Whole frames are played, so 50 s become 167 frames, or 50.1 s.
        void Play(double seconds)
        {
            for (double end = now + seconds; now < end; now += FrameSeconds)
            {
                Act(random);
                game.App.Frame(FrameSeconds);
            }
        }
        for (int minute = 1; minute <= minutes; minute++)
        {
            // A round of home and fight takes about 90.3 s, more than a minute. After the first
            // the clock stands at 90.3 and after the second at 180.6, so the third minute plays
            // nothing and only rests and reports.
            while (now < minute * 60)
            {
                Play(SecondsAtHome);
                // Cards and fight must be set before the fight scene is loaded.
                Ph_SinglePlayerMainController.Instance.playerCardIds = [.. Garrison.GarrisonAvailableUnitIds.Take(Garrison.UnitSlots)];
                Ph_SinglePlayerMainController.Instance.SetupSinglePlayerFight(0);
                game.Await(SceneManager.LoadAsync(FightScene.Name));
                Play(SecondsInFight);
                game.Await(SceneManager.LoadAsync("Base"));
            }
            // What the fight held is freed some frames later.
            Rest(game, minutes: 1 / 60.0);
            Report(minute);
        }
    }

    private static void Rest(PlayedGame game, double minutes)
    {
        // 3600 frames of a sixtieth of a second make a minute, so the rest of 1 / 60.0 minutes is
        // about 60 frames, or one second.
        for (int frame = 0; frame < minutes * 3600; frame++)
            game.App.Frame(1 / 60.0);
    }

    private static void Act(Random random)
    {
        var size = UiRoot.ScreenSize;
        var anywhere = new SKPoint(random.NextSingle() * size.Width, random.NextSingle() * size.Height);
        // Numbers 4 to 7 fall to the default, so half of the actions press a button and the other
        // four kinds get an eighth each.
        switch (random.Next(8))
        {
            case 0:
                Send(InputKind.Wheel, anywhere, random.Next(-2, 3));
                break;
            case 1:
                Send(InputKind.PointerDown, anywhere);
                // The point itself moves along, so the four moves add up and the release happens
                // where the drag ended.
                for (int i = 0; i < 4; i++)
                    Send(InputKind.PointerMove, anywhere += new SKSize(random.Next(-80, 80), random.Next(-60, 60)));
                Send(InputKind.PointerUp, anywhere);
                break;
            case 2:
                Give(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
                break;
            case 3:
                Click(anywhere);
                break;
            default:
                // Linking the account leaves the island.
                var buttons = SceneManager.Roots.SelectMany(root => root.SelfAndDescendants(false)).OfType<Widget>()
                    .Where(widget => widget is Button or { Clicked: not null } && widget.IsUsable && widget.Name != "Link account").ToList();
                if (buttons.Count > 0)
                {
                    // Buttons are collected anew for each press, since the last one may have
                    // closed a window. The press goes to the middle of the bounds, and whatever
                    // lies on top there receives it.
                    var bounds = buttons[random.Next(buttons.Count)].ScreenBounds;
                    Click(new(bounds.MidX, bounds.MidY));
                }
                break;
        }
    }

    private static void Click(SKPoint point)
    {
        Send(InputKind.PointerDown, point);
        Send(InputKind.PointerUp, point);
    }

    private static void Send(InputKind kind, SKPoint point, float wheel = 0)
    {
        // Points are in units of the interface while input events carry pixels, so a point at 100
        // with scale 1.5 is sent as 150.
        float scale = UiRoot.PixelsPerUnit;
        Give(new InputEvent(kind, X: point.X * scale, Y: point.Y * scale, DeltaY: wheel,
            Button: kind is InputKind.PointerDown or InputKind.PointerUp ? PointerButton.Left : PointerButton.None));
    }

    private static void Give(in InputEvent input)
    {
        // The world gets only what the interface did not take, so a press on a window does not
        // also hit the island behind it.
        if (!UiRoot.Handle(input))
            WorldInput.Send(input);
    }

    private static void Report(int minute)
    {
        using var process = Process.GetCurrentProcess();
        // Shifting by 20 turns bytes into megabytes. Passing false reads the heap without forcing
        // a collection, so garbage not yet collected is included; the committed bytes are those of
        // the last collection.
        Console.WriteLine(
            $"{minute,4} min  {process.WorkingSet64 >> 20,5} MB resident, {GC.GetGCMemoryInfo().TotalCommittedBytes >> 20,4} "
            + $"MB of them for the game's objects, which need {GC.GetTotalMemory(false) >> 20}");
    }
}
