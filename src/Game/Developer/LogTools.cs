/*
 * Gathers the log's tools on the developer screen: sending, copying, recording, and switches for
 * more detailed output. Most entries hand over to another class and then show a notice. Two
 * overlays live here: LogView shows the latest entries as they are written, and TimeInGame shows a
 * clock that lives as long as the network switch is on.
 */
using System.Globalization;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Reports;

namespace Velmor.Developer;

/// <summary>The log: to send, to copy, to watch.</summary>
internal static class LogTools
{
    private const string Group = "Log";
    private const int LogLayer = 900, ClockLayer = 901;

    public static void Offer()
    {
        DeveloperScreen.Add(Group, "Send it", static () =>
        {
            LogToFile.LogToServer();
            Notices.Show("The log is on its way");
        });
        DeveloperScreen.Add(Group, "Copy it", static () =>
        {
            LogToFile.LogToClipboard();
            Notices.Show("It is on the clipboard");
        });
        DeveloperScreen.Add(Group, "Show it on the screen",
            static () => Switchable.Toggle<LogView>(static () => new UiRoot(LogLayer) { Name = "Log", Components = { new LogView() } }));
        // The assignment flips the switch and passes on its new value, so the notice tells the
        // state after the press.
        DeveloperScreen.Add(Group, "Tell of every change", static () => Switchable.Tell(Vars.debugYellowText = !Vars.debugYellowText));
        DeveloperScreen.Add(Group, "Tell of the network", static () =>
        {
            Switchable.Tell(Vars.ShowNetworkDebug = !Vars.ShowNetworkDebug);
            // Only switching on needs a step here. After switching off, the clock sees the changed
            // flag in its next frame and removes itself.
            if (Vars.ShowNetworkDebug)
                SceneManager.Keep(new UiRoot(ClockLayer) { Name = "Clock", Components = { new TimeInGame() } });
        });
        DeveloperScreen.Add(Group, "Write to support", static () =>
        {
            ReportSupport.SendBugMesage("written by a developer");
            Notices.Show("The letter is on its way");
        });
        // The first press begins the record, later ones show what it holds so far.
        DeveloperScreen.Add(Group, "Write it down", LogRecord.BeginOrShow);
        DeveloperScreen.Add(Group, "Report a milestone", static () => DeveloperForm.AskText("Milestone", static texts =>
        {
            ReportBug.SendLogManual(texts[0], texts[1]);
            Notices.Show("Development builds only write it to the log");
        }, ("Tag", "BASE"), ("Detail", "")));
        DeveloperScreen.Add(Group, "Platform's package", static () => Findings.Show("Package", PlatformPackage.Find().Describe()));
        // The second text is what the window shows when nothing is stored under that key.
        DeveloperScreen.Add(Group, "Stored notices",
            static () => Findings.Show("Stored notices", StoredSettings.GetText("local_notifications", "No saved notifications")));
    }

    /// <summary>Seconds since the start, to read beside the log's lines, as long as these are wanted.</summary>
    private sealed class TimeInGame : Component
    {
        private readonly Label _time = new("", Theme.Small with { Color = Theme.White, Outline = Theme.Shade })
        {
            AlignX = Align.End,
            AlignY = Align.End,
            Margin = 12,
        };

        protected override void OnCreated() => ((Widget)Node).Add(_time);

        protected override void OnFrame()
        {
            _time.Text = Time.RealNow.ToString("f2", CultureInfo.InvariantCulture);
            // The flag is the clock's only link to the switch, so changing it anywhere else ends
            // the clock too.
            if (!Vars.ShowNetworkDebug)
                Node.Destroy();
        }
    }

    /// <summary>The last lines of the log over everything else, in every scene.</summary>
    private sealed class LogView : Component
    {
        /// <summary>
        /// Limits in entries and in characters of each: the 17th entry pushes out the first, and
        /// one of 250 characters keeps its first 200. An entry with line breaks still counts as
        /// one.
        /// </summary>
        private const int Lines = 16, LongestLine = 200;

        private readonly Queue<string> _lines = [];
        private readonly Label _text = new("", Theme.Small with { Color = Theme.White, Outline = Theme.Shade, Size = 12 })
        {
            Wraps = true,
            AlignY = Align.End,
            Margin = 12,
        };

        protected override void OnCreated() => ((Widget)Node).Add(_text);

        /// <summary>
        /// Listens only while shown, so entries written before that or while hidden do not turn up
        /// later.
        /// </summary>
        protected override void OnShown() => Log.Written += Hear;

        protected override void OnHidden() => Log.Written -= Hear;

        // Anybody may write to the log, on any thread.
        private void Hear(LogLevel level, string text) => MainThread.Post(() => Show(text));

        private void Show(string text)
        {
            // The call was posted and may run after the view has been destroyed, when its label
            // must no longer be touched.
            if (!this.Exists())
                return;
            _lines.Enqueue(text.Length > LongestLine ? text[..LongestLine] : text);
            // One entry comes in at a time, so taking out one is enough to keep the limit.
            if (_lines.Count > Lines)
                _lines.Dequeue();
            _text.Text = string.Join('\n', _lines);
        }
    }
}
