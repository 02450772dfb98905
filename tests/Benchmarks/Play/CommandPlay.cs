/*
 * Plays the game from text: a background thread queues the lines, and Run takes them one by one
 * and hands them to Do, which turns them into input events for the app. After each event Pass lets
 * time go by, so that the game can react before the next. With a server of its own the game stands
 * still between commands, and its hour is kept in a file for the next run; with a shared server it
 * goes on in real time while Run waits for a line.
 */
using System.Collections.Concurrent;
using System.Globalization;
using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Startup;

namespace Velmor.Benchmarks.Play;

/// <summary>
/// The real game, played by written commands, one a line from the console or a pipe. Each is answered by what it has to
/// tell and a last line that begins with "ok" or "no".
/// </summary>
internal sealed class CommandPlay : IDisposable
{
    private const string Help = """
        click X Y | press TEXT | hold X Y [SECONDS] | drag X Y X Y | move X Y | wheel TURNS [X Y]
        key NAME | type TEXT | wait SECONDS | wait 20m | wait 3h | see | shot FILE.png | log | quit
        """;

    /// <summary>What a hand needs between two deeds, and windows to open.</summary>
    private const double Moment = 0.5;

    private readonly PlayedGame _game;
    private readonly TurnedTime _time;
    /// <summary>
    /// Log entries above or below Info, which may come from other threads; they stay here until
    /// "log" takes them out.
    /// </summary>
    private readonly ConcurrentQueue<string> _news = [];

    /// <param name="hall">The town hall of the village to begin with; null for what the options say.</param>
    private CommandPlay(CommandLine options, int? hall)
    {
        // Listens before the game is made, so that troubles of its start are kept too.
        Log.Written += (level, text) =>
        {
            if (level != LogLevel.Info)
                _news.Enqueue($"{level}: {text}");
        };
        // Made before the game, because it replaces Time.Clock, and nothing of the game should
        // begin by another clock.
        _time = new TurnedTime(options.Server is not null);
        _game = new PlayedGame(options, () =>
        {
            // Reach only moves the clock forward, so the later of the kept hour and the grown
            // village's hour holds. On a shared server it does nothing.
            if (File.Exists(HourFile))
                _time.Reach(DateTimeOffset.Parse(File.ReadAllText(HourFile), CultureInfo.InvariantCulture));
            if (hall is { } grown)
                _time.Reach(GrownVillage.Found(Path.Combine(DataFolder.Path!, "server"), grown).GetAwaiter().GetResult());
        });
        GameStart.Enter(options.Scene);
        // Until here frames leave the clock where it is; from now on each one moves it.
        _time.Begin();
        Pass(Moment);
    }

    /// <summary>Keeps the hour for the next game in the same data folder.</summary>
    private static string HourFile => Path.Combine(DataFolder.Path!, "turned-clock");

    public static void Run(string[] args)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        // The option and its number are cut out before the rest is parsed: "--hall 5 X" leaves
        // just "X".
        int at = Array.IndexOf(args, "--hall");
        using var play = at < 0
            ? new CommandPlay(CommandLine.Parse(args), null)
            : new CommandPlay(CommandLine.Parse([.. args[..at], .. args[(at + 2)..]]), int.Parse(args[at + 1]));
        // Tells whoever writes the commands that the game is ready for the first.
        Console.WriteLine("ok");
        // Never disposed: its end may still be written into it when this method has ended.
        var lines = new BlockingCollection<string>();
        // ReadLine blocks, so it has a thread of its own, and the game can go on meanwhile. The
        // end of the input counts as "quit"; as a background thread it does not keep the program
        // alive while it waits for a line.
        new Thread(() =>
        {
            while (Console.ReadLine() is { } line)
                lines.Add(line);
            lines.Add("quit");
        })
        { IsBackground = true }.Start();
        while (true)
        {
            string? line;
            // In real time the queue is only glanced at and a frame passes between two looks. With
            // the turned clock this waits without end, since nothing may move before a command
            // comes.
            while (!lines.TryTake(out line, play._time.IsReal ? 0 : Timeout.Infinite))
                play.Pass(1 / 60.0);
            if (line.Trim() == "quit")
                break;
            // A wrong number, an unknown command, a button not found or a missing folder for a
            // picture is answered with "no", and the game goes on. Other errors end the run.
            try
            {
                play.Do(line.Trim());
                Console.WriteLine(play._news.IsEmpty ? "ok" : $"ok ({play._news.Count} in the log)");
            }
            catch (Exception error) when (error is ArgumentException or FormatException or IOException)
            {
                Console.WriteLine($"no: {error.Message}");
            }
        }
        Console.WriteLine("ok");
    }

    public void Dispose()
    {
        // The constructor of the next game reads this back; the "O" format keeps fractions of a
        // second and the offset.
        if (!_time.IsReal)
            File.WriteAllText(HourFile, Time.Clock.GetUtcNow().ToString("O"));
        _game.Dispose();
    }

    private void Do(string line)
    {
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // Cut from the line itself rather than joined from the words, so that spaces within a text
        // or file name stay as they were typed.
        string rest = words is [] ? "" : line[words[0].Length..].Trim();
        switch (words)
        {
            case []:
                break;
            case ["help"]:
                Console.WriteLine(Help);
                break;
            case ["click", var x, var y]:
                Press((Number(x), Number(y)));
                break;
            case ["press", _, ..]:
                // Quotes around the text may be there or not.
                Press(Sight.Find(rest.Trim('"')));
                break;
            case ["hold", var x, var y, .. var seconds]:
                Press((Number(x), Number(y)), seconds is [var length] ? Number(length) : 1);
                break;
            case ["drag", var x, var y, var toX, var toY]:
                Drag((Number(x), Number(y)), (Number(toX), Number(toY)));
                break;
            case ["move", var x, var y]:
                Give(InputKind.PointerMove, (Number(x), Number(y)));
                Pass(Moment);
                break;
            case ["wheel", var turns]:
                Turn(Number(turns), (Screen.Size.X / 2, Screen.Size.Y / 2));
                break;
            case ["wheel", var turns, var x, var y]:
                Turn(Number(turns), (Number(x), Number(y)));
                break;
            case ["key", var name]:
                // A single character is its own key code, in lower case: "A" and "a" both give 97.
                // Longer names are looked up in Key, and an unknown one throws an
                // ArgumentException, answered with "no".
                var key = name.Length == 1 ? (Key)char.ToLowerInvariant(name[0]) : Enum.Parse<Key>(name, ignoreCase: true);
                _game.App.Take(new InputEvent(InputKind.KeyDown, Key: key));
                // The key stays down for about five frames, so that code which looks once a frame
                // sees it held.
                Pass(0.08);
                _game.App.Take(new InputEvent(InputKind.KeyUp, Key: key));
                Pass(Moment);
                break;
            case ["type", _, ..]:
                _game.App.Take(new InputEvent(InputKind.Text, Text: rest));
                Pass(Moment);
                break;
            case ["wait", var time]:
                Pass(Seconds(time));
                break;
            case ["see"]:
                foreach (string seen in Sight.Describe())
                    Console.WriteLine(seen);
                break;
            case ["shot", _, ..]:
                using (var picture = _game.App.Picture(0))
                using (var file = File.Create(rest))
                    picture.Encode(SKEncodedImageFormat.Png, 100).SaveTo(file);
                break;
            case ["log"]:
                // Empties the queue, so the count behind "ok" starts again from nothing.
                while (_news.TryDequeue(out string? text))
                    Console.WriteLine(text);
                break;
            default:
                throw new ArgumentException($"{line} is none of these:\n{Help}");
        }
    }

    /// <summary>
    /// The pointer arrives a few frames before it goes down, so that whatever reacts to hovering
    /// has done so. All times are the game's, not the caller's.
    /// </summary>
    private void Press((float X, float Y) place, double seconds = 0.08)
    {
        Give(InputKind.PointerMove, place);
        Pass(0.05);
        Give(InputKind.PointerDown, place);
        Pass(seconds);
        Give(InputKind.PointerUp, place);
        Pass(Moment);
    }

    /// <summary>
    /// Goes in a straight line, one step a frame, for a third of a second: from x 100 to 300, step
    /// 5 has share 0.25 and lies at 150. Many small moves let the game follow the drag as it would
    /// a hand.
    /// </summary>
    private void Drag((float X, float Y) from, (float X, float Y) to)
    {
        const int Steps = 20;
        Give(InputKind.PointerMove, from);
        Pass(0.05);
        Give(InputKind.PointerDown, from);
        Pass(0.05);
        for (int step = 1; step <= Steps; step++)
        {
            float share = step / (float)Steps;
            Give(InputKind.PointerMove, (from.X + (to.X - from.X) * share, from.Y + (to.Y - from.Y) * share));
            Pass(1 / 60.0);
        }
        // Whoever means a place stops there before he lets go.
        Pass(0.15);
        Give(InputKind.PointerUp, to);
        Pass(Moment);
    }

    private void Turn(float turns, (float X, float Y) place)
    {
        _game.App.Take(new InputEvent(InputKind.Wheel, X: place.X, Y: place.Y, DeltaY: turns));
        Pass(Moment);
    }

    /// <summary>
    /// A move carries no button, even in the middle of a drag; down and up carry the left one.
    /// </summary>
    private void Give(InputKind kind, (float X, float Y) place) => _game.App.Take(new InputEvent(kind, X: place.X, Y: place.Y,
        Button: kind == InputKind.PointerMove ? PointerButton.None : PointerButton.Left));

    private void Pass(double seconds) => _time.Pass(_game.App, seconds);

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>
    /// The last character is the unit: "20m" gives 1200, "1.5h" 5400 and "2d" 172800. Without a
    /// unit the whole text is read as seconds. The text is never empty, as it comes from the split
    /// words.
    /// </summary>
    private static double Seconds(string text) => text[^1] switch
    {
        'd' => Number(text[..^1]) * 86400,
        'h' => Number(text[..^1]) * 3600,
        'm' => Number(text[..^1]) * 60,
        's' => Number(text[..^1]),
        _ => Number(text),
    };
}
