/*
 * Puts together the sign-in scene: the ship behind, a tip above the loading bar, and two curtains,
 * one for a lost connection and one for choosing a village. The LoginFlow is created first,
 * because the widgets take their click handlers from it and it receives the label, the notice and
 * two buttons in return.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Reports;
using Velmor.Ui;

namespace Velmor.Startup;

/// <summary>The scene "LoginNew": the loading bar, and what to do when the way into the game is blocked.</summary>
internal static class LoginScene
{
    /// <summary>
    /// Random.Next excludes this number, so the keys run from start_tip_0 to start_tip_7; another
    /// tip needs the next key and a higher count.
    /// </summary>
    private const int Tips = 8;

    public static void Build(Scene scene)
    {
        // Whoever comes home from a fight hears it before he sees it.
        Voyage.Show("island");
        var choice = new VillageChoice();
        // The flow knows the curtain only as a delegate, whose task ends with a village or with
        // null.
        var flow = new LoginFlow { AskVillage = choice.Ask };
        flow.News = new Label(Vars.read_lok($"start_tip_{Random.Shared.Next(Tips)}"), Theme.Bright with { Size = 20 })
        {
            TextAlign = Align.Center,
            Wraps = true,
        };
        scene.Add(new UiRoot
        {
            Name = "Sign-in",
            Components = { new SendLogToGameManager(seconds: 10) },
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
                        flow.News,
                        new ProgressBar(0, Theme.Gold) { Height = 26, Components = { new LoginSlider() } },
                    },
                },
                new Label("", Theme.Small with { Color = Theme.White, Outline = Theme.Shade })
                {
                    AlignX = Align.End,
                    AlignY = Align.End,
                    Margin = 10,
                    Components = { new BuildInfo() },
                },
                LostConnection(flow),
                choice,
            },
        });
        // Comes after the widgets, since LostConnection has by then filled the fields of the flow
        // that point at its notice.
        scene.Add(new Node("Sign-in flow") { Components = { new PingServerByPing(), new WebExceptionReseter(), flow } });
    }

    /// <summary>
    /// Builds the notice and leaves its parts with the flow. The copy and the new beginning start
    /// inactive, so at first only the retry is offered.
    /// </summary>
    private static Curtain LostConnection(LoginFlow flow)
    {
        var text = flow.lostConnectionText = Curtain.Text("start_noServer");
        var copy = Curtain.Answer("start_useCopy", flow.UseCopy);
        (copy.Name, copy.Active) = ("Use the copy", false);
        var anew = Curtain.Answer("start_anew", flow.BeginAnew, ButtonKind.Quiet);
        (anew.Name, anew.Active) = ("Begin anew", false);
        var retry = Curtain.Answer("btnTryAgain", flow.ReloadScene, ButtonKind.Lead);
        retry.Name = "Retry";
        var notice = new Curtain("start_blocked", text, new Row { Pack = Align.Center, Children = { copy, anew, retry } })
        {
            Name = "Lost connection",
            Padding = Wordmark.Below,
        };
        (flow.lostConnectionObj, flow.CopyOffer, flow.AnewOffer) = (notice, copy, anew);
        return notice;
    }
}
