/*
 * Builds the intro over the ship's voyage and decides what follows it. The server choice waits in
 * an inactive node, which WaitForServer wakes when the program's own server is ready; if that
 * server has failed, the coroutine waits for the video to end and loads the sign-in instead.
 */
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
        var skip = new Button(Vars.read_lok("start_skip"), ButtonKind.Lead)
        {
            Name = "Skip",
            AlignX = Align.End,
            AlignY = Align.End,
            Margin = 26,
            MinWidth = 120,
        };
        var intro = new IntroVideo { SkipControl = skip };
        // The button and the intro refer to each other, so the click is attached once both exist.
        skip.Clicked = intro.SkipVideo;
        scene.Add(new UiRoot
        {
            Name = "Intro",
            Solid = true,
            Clicked = intro.SkipVideo,
            Components = { intro },
            Children = { new Wordmark(arrives: true), skip },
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
            // Ready ends after a failure too, so its end alone doesn't mean that there is a server
            // to choose.
            if (!EmbeddedServer.HasFailed)
            {
                choice.Active = true;
                yield break;
            }
            // Nobody will answer; the sign-in tells why.
            yield return Wait.Until(() => IntroVideo.videoDone);
            SceneManager.Load("LoginNew");
        }
    }
}
