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
        var seconds = new Label("", Theme.Heading) { AlignX = Align.Center };
        var alone = new Button(Vars.read_lok("lane_alone"), ButtonKind.Lead) { Name = "Alone", Clicked = search.DisconnectAndStartBotMatch };
        var back = new Button(Vars.read_lok("lane_back"), ButtonKind.Quiet) { Name = "Back", Clicked = Return };
        var table = new TwoChairs(seconds, new Row { Gap = 14, Pack = Align.Center, Children = { back, alone } });
        search.Found += opponent =>
        {
            table.Seat(opponent.Name, opponent.Face);
            table.Below.Active = false;
        };
        Motion.Run(seconds, _ =>
        {
            seconds.Text = Vars.read_lok("lane_seconds").Replace("{0}", $"{search.SecondsLeft}");
            return true;
        });
        scene.Add(new UiRoot { Name = "Opponent", Children = { table } });
        scene.Add(new Node("Search") { Components = { search, new WayOut(back), new SceneMusic { Music = "map" } } });
        table.PopIn();
    }

    private static void Return()
    {
        ConnectionLogic.Leave();
        SceneManager.Load("LoginNew");
    }
}
