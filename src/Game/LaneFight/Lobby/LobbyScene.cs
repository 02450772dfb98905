using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>The scene "PeerConnect": two chairs, of which the second waits for somebody.</summary>
public static class LobbyScene
{
    public const string Name = "PeerConnect";

    private const float FaceSize = 190;

    static LobbyScene() => GameLoop.OnReset(() => FightId = 0);

    /// <summary>The fight that is to be arranged.</summary>
    public static int FightId { get; set; }

    public static void Open(int fight)
    {
        FightId = fight;
        SceneManager.Load(Name);
    }

    public static void Build(Scene scene)
    {
        Voyage.Show();
        var lobby = new LobbyConnect();
        var own = Chair(PlayerData.PlayerName, $"{PlayerData.AvatarId}", isOwn: true, out _, out _);
        var other = Chair(Vars.read_lok("lane_waiting"), "", isOwn: false, out var face, out var name);
        var seconds = new Label("", Theme.Heading) { AlignX = Align.Center };
        var alone = new Button(Vars.read_lok("lane_alone"), ButtonKind.Lead) { Name = "Alone", Clicked = lobby.Setup };
        var back = new Button(Vars.read_lok("lane_back"), ButtonKind.Quiet) { Name = "Back", Clicked = () => SceneManager.Load("LoginNew") };
        lobby.Found += (who, picture) =>
        {
            (name.Text, face.Picture) = (who, picture);
            other.Bounce(0.2f);
            (seconds.Active, alone.Active, back.Active) = (false, false, false);
            GameAudio.Play("opponent_found");
        };
        var window = new Box(BoxLook.Frame)
        {
            AlignX = Align.Center,
            AlignY = Align.Center,
            Padding = 34,
            Gap = 20,
            Children =
            {
                new Row { Gap = 34, Pack = Align.Center, Children = { own, new Label("VS", new TextLook(72, Theme.Gold, Theme.Shade)) { AlignY = Align.Center }, other } },
                seconds,
                new Row { Gap = 14, Pack = Align.Center, Children = { back, alone } },
            },
        };
        Motion.Run(seconds, _ =>
        {
            seconds.Text = Vars.read_lok("lane_seconds").Replace("{0}", $"{lobby.SecondsLeft}");
            return true;
        });
        scene.Add(new UiRoot { Name = "Lobby", Children = { window } });
        scene.Add(new Node("Search") { Components = { lobby, new SceneMusic { Music = "map" } } });
        window.PopIn();
    }

    private static Column Chair(string title, string picture, bool isOwn, out Face face, out Label name)
    {
        face = new Face(picture, FaceSize) { AlignX = Align.Center };
        name = new Label(title, Theme.Large with { Size = 24, Color = isOwn ? Theme.Blue : Theme.Red }) { AlignX = Align.Center, MaxWidth = 240 };
        return new Column { Gap = 8, Width = 250, Children = { face, name } };
    }
}
