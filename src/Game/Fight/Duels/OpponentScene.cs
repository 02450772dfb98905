using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>The scene in which the player waits for somebody to fight.</summary>
public static class OpponentScene
{
    public const string Name = "FindOpponent";

    public static void Build(Scene scene)
    {
        var search = new P2PConnectionLogic();
        var waited = new Label("", Theme.Large) { AlignX = Align.Center };
        var estimate = new Label($"{Vars.read_lok("txtEstimated")}: {Clock(search.Estimated)}", Theme.Heading)
        {
            AlignX = Align.Center,
            Wraps = true,
            MaxWidth = 560,
            TextAlign = Align.Center,
        };
        var alone = new Button(Vars.read_lok("lane_alone"), ButtonKind.Lead) { Name = "Alone", Clicked = search.DisconnectAndStartBotMatch };
        var back = new Button(Vars.read_lok("lane_back"), ButtonKind.Quiet) { Name = "Back", Clicked = Return };
        var table = new TwoChairs(new Column { Children = { waited, estimate } }, new Row { Gap = 14, Pack = Align.Center, Children = { back, alone } });
        search.Found += opponent =>
        {
            table.Seat(opponent.Name, opponent.Face);
            table.Below.Active = false;
        };
        Motion.Run(waited, _ =>
        {
            waited.Text = Clock(search.Waited);
            if (search.PauseMinutes == 0)
                return true;
            waited.Active = false;
            estimate.Text = string.Format(Vars.read_lok("lane_pause"), search.PauseMinutes);
            return false;
        });
        scene.Add(new UiRoot { Name = "Opponent", Children = { table } });
        scene.Add(new Node("Search") { Components = { search, new WayOut(back), new SceneMusic { Music = "map" } } });
        table.PopIn();
    }

    private static string Clock(int seconds) => $"0:{seconds:00}";

    private static void Return()
    {
        ConnectionLogic.Leave();
        SceneManager.Load("LoginNew");
    }
}
