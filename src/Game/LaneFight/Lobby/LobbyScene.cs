using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.LaneFight;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>The scene "PeerConnect": two chairs, of which the second waits for somebody.</summary>
public static class LobbyScene
{
    public const string Name = "PeerConnect";

    static LobbyScene() => GameLoop.OnReset(() => (FightId, IsEasy) = (0, false));

    /// <summary>The fight that is to be arranged.</summary>
    public static int FightId { get; set; }

    /// <summary>An arena in which only a weak computer fights, and nothing is counted.</summary>
    public static bool IsEasy { get; private set; }

    public static void Open(int fight) => Open(fight, isEasy: false);

    public static void Open(int fight, bool isEasy)
    {
        (FightId, IsEasy) = (fight, isEasy);
        PhSelectFight.RememberPlace();
        SceneManager.Load(Name);
    }

    public static void Build(Scene scene)
    {
        Voyage.Show();
        var lobby = new LobbyConnect();
        var seconds = new Label("", Theme.Heading) { AlignX = Align.Center, Wraps = true, MaxWidth = 560, TextAlign = Align.Center };
        var alone = new Button(Vars.read_lok("lane_alone"), ButtonKind.Lead) { Name = "Alone", Clicked = lobby.Setup };
        var back = new Button(Vars.read_lok("lane_back"), ButtonKind.Quiet) { Name = "Back", Clicked = lobby.Leave };
        var table = new TwoChairs(seconds, new Row { Gap = 14, Pack = Align.Center, Children = { back, alone } });
        if (FightId == LaneFightKinds.Arena && !IsEasy)
            table.Own.Add(new BattlePoints(PlayerData.GetValueForID(CounterIds.CounterPowerPoints)));
        table.Own.AlignY = table.Other.AlignY = Align.Start;
        lobby.Found += session =>
        {
            table.Seat(session.OpponentName, session.OpponentFace);
            if (session.OpponentPoints is { } points)
                table.Other.Add(new BattlePoints(points));
            GameAudio.Play("opponent_found");
        };
        Motion.Run(table, _ =>
        {
            table.Below.Active = lobby.IsSearching;
            seconds.Text = lobby.PauseMinutes > 0
                ? string.Format(Vars.read_lok("lane_pause"), lobby.PauseMinutes)
                : Vars.read_lok("lane_seconds").Replace("{0}", $"{lobby.SecondsLeft}");
            // "Within 0 s" would be no time at all.
            seconds.Opacity = lobby.SecondsLeft > 0 ? 1 : 0;
            return true;
        });
        scene.Add(new UiRoot { Name = "Lobby", Children = { table } });
        scene.Add(new Node("Search") { Components = { lobby, new WayOut(back), new SceneMusic { Music = "map" } } });
        table.PopIn();
    }
}
