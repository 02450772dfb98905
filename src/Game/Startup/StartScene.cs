/*
 * Builds the intro scene: the voyage behind, the video with its title and skip button in front,
 * and the nodes for server and services beside them. WaitForServer holds back the server choice
 * until the embedded server is ready. The private Wordmark animates each letter of the title
 * separately.
 */
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;

namespace Velmor.Startup;

/// <summary>The first scene: the intro, while server and services start.</summary>
internal static class StartScene
{
    public static void Build(Scene scene)
    {
        Voyage.Show();
        var title = new Overlay { new Wordmark { AlignX = Align.Center, AlignY = Align.Start, Margin = (0, 54, 0, 0) } };
        // Stands between title and button: the intro needs the overlay, and the button needs the
        // intro's SkipVideo, so the overlay is filled afterwards.
        var intro = new IntroVideo { Title = title };
        title.Add(new Button(Vars.read_lok("start_skip"), Theme.Blue) { Name = "Skip", AlignX = Align.End, AlignY = Align.End, Margin = 26, MinWidth = 120, Clicked = intro.SkipVideo });
        scene.Add(new UiRoot
        {
            Name = "Intro",
            Solid = true,
            Clicked = intro.SkipVideo,
            Components = { intro },
            Children = { title },
        });

        var pings = new PingServerByPing();
        var choice = scene.Add(new Node("Server") { Active = false, Components = { pings, new ServerChoice { pingServer = pings } } });
        scene.Add(new Node("Services") { Components = { new GetServerStatusStart(), new FirebaseLogin(), new WaitForServer(choice) } });
    }

    /// <summary>There is nothing to choose before this program's own server has an address.</summary>
    private sealed class WaitForServer(Node choice) : Component
    {
        protected override void OnStarted() => Run(Open());

        private System.Collections.IEnumerator Open()
        {
            yield return EmbeddedServer.Ready();
            // Wakes the pings and the choice together, as both sit on this node.
            choice.Active = true;
        }
    }

    /// <summary>The game's name, letter by letter.</summary>
    private sealed class Wordmark : Row
    {
        private static readonly TextLook s_look = new(150, Theme.Rgb(0xFFE9A8), Theme.Rgb(0x6A2A1C)) { OutlineWidth = 0.16f };

        public Wordmark()
        {
            Gap = -14;
            float delay = 0.5f;
            foreach (char letter in "Velmor")
            {
                // Declared inside the loop, so that each callback moves its own letter.
                var label = new Label(letter.ToString(), s_look);
                Add(label);
                // The delay grows before it is passed on: the first letter starts after 0.59 s,
                // the sixth after 1.04.
                Motion.Run(label, 0.7f, t =>
                {
                    label.Offset = new SKPoint(0, -90 * (1 - t));
                    // An ease of the Back kind overshoots 1; the letter may swing past its place,
                    // but its opacity must stay in range.
                    label.Opacity = Math.Clamp(t, 0, 1);
                    label.Turn = 14 * (1 - t);
                }, ease: Eases.Back, delay: delay += 0.09f);
            }
        }
    }
}
