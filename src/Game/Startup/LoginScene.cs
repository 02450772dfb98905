using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Ui;

namespace Velmor.Startup;

/// <summary>The scene "LoginNew": the loading bar, and what to do when the way into the game is blocked.</summary>
internal static class LoginScene
{
    private const int Tips = 8;

    public static void Build(Scene scene)
    {
        Voyage.Show();
        var flow = new LoginFlow();
        var update = new DataModifiedWarning();
        scene.Add(new UiRoot
        {
            Name = "Sign-in",
            Children =
            {
                new Wordmark(arrives: false),
                new Column
                {
                    AlignX = Align.Center,
                    AlignY = Align.End,
                    Margin = (0, 0, 0, 54),
                    Width = 560,
                    Gap = 12,
                    Children =
                    {
                        new Label(Vars.read_lok($"start_tip_{Random.Shared.Next(Tips)}"), Theme.Bright with { Size = 20 }) { TextAlign = Align.Center, Wraps = true },
                        new ProgressBar(0, Theme.Gold) { Height = 26, Components = { new LoginSlider() } },
                    },
                },
                new Label("", Theme.Small with { Color = Theme.White, Outline = Theme.Shade }) { AlignX = Align.End, AlignY = Align.End, Margin = 10, Components = { new BuildInfo() } },
                LostConnection(flow),
                Update(update),
            },
        });
        scene.Add(new Node("Sign-in flow") { Components = { new PingServerByPing(), new WebExceptionReseter(), update, flow } });
    }

    private static Curtain LostConnection(LoginFlow flow)
    {
        var text = flow.lostConnectionText = new RichLabel(Vars.read_lok("start_noServer"), Theme.Body with { Size = 17 }) { TextAlign = Align.Center };
        var notice = new Curtain
        {
            Name = "Lost connection",
            Children =
            {
                new Panel(Vars.read_lok("start_blocked"))
                {
                    Width = 470,
                    CanClose = false,
                    Children = { text, new Button(Vars.read_lok("btnTryAgain")) { Name = "Retry", AlignX = Align.Center, MinWidth = 190, Clicked = flow.ReloadScene } },
                },
            },
        };
        flow.lostConnectionObj = notice;
        return notice;
    }

    private static Curtain Update(DataModifiedWarning warning)
    {
        var text = warning.WarningDesc = new RichLabel("", Theme.Body with { Size = 17 }) { TextAlign = Align.Center };
        var notice = new Curtain
        {
            Name = "Update",
            Children =
            {
                new Panel(Vars.read_lok("start_update"))
                {
                    Width = 470,
                    CanClose = false,
                    Children = { text, new Button(Vars.read_lok("start_getUpdate")) { AlignX = Align.Center, MinWidth = 190, Clicked = OpenGoogleStore.GoGoogleStore } },
                },
            },
        };
        warning.versionPanel = notice;
        return notice;
    }

    /// <summary>Dims the scene behind a notice that has to be answered.</summary>
    private sealed class Curtain : Overlay
    {
        public Curtain() => (Solid, Active) = (true, false);

        protected override bool IsPainted => true;

        protected override void Paint(SKCanvas canvas) => canvas.DrawColor(Theme.Night.WithAlpha(150));
    }
}
