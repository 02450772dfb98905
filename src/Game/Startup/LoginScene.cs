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
        var text = flow.lostConnectionText = NoticeText("start_noServer");
        var retry = new Button(Vars.read_lok("btnTryAgain")) { Name = "Retry", Clicked = flow.ReloadScene };
        var notice = new Curtain("start_blocked", text, retry) { Name = "Lost connection" };
        flow.lostConnectionObj = notice;
        return notice;
    }

    private static Curtain Update(DataModifiedWarning warning)
    {
        var text = warning.WarningDesc = NoticeText();
        var notice = new Curtain("start_update", text, new Button(Vars.read_lok("start_getUpdate")) { Clicked = OpenGoogleStore.GoGoogleStore }) { Name = "Update" };
        warning.versionPanel = notice;
        return notice;
    }

    private static RichLabel NoticeText(string? key = null) =>
        new(key is null ? "" : Vars.read_lok(key), Theme.Body with { Size = 17 }) { TextAlign = Align.Center };

    /// <summary>A notice that has to be answered, before the dimmed scene.</summary>
    private sealed class Curtain : Overlay
    {
        public Curtain(string titleKey, Widget text, Button answer)
        {
            (Solid, Active) = (true, false);
            (answer.AlignX, answer.MinWidth) = (Align.Center, 190);
            Children.Add(new Panel(Vars.read_lok(titleKey)) { Width = 470, CanClose = false, Children = { text, answer } });
        }

        protected override bool IsPainted => true;

        protected override void Paint(SKCanvas canvas) => canvas.DrawColor(Theme.Night.WithAlpha(150));
    }
}
