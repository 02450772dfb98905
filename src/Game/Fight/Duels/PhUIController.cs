using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>The scene in which two friends see each other before their fight, and say when they are ready.</summary>
public static class PhUIController
{
    public const string Scene = "MeetFriend";

    public static void Build(Scene scene)
    {
        var launch = FightLaunch.Current;
        var room = new VMConnectionLogic(launch.Friend);
        var title = new Label("", Theme.Heading) { AlignX = Align.Center };
        var back = new Button(Vars.read_lok("lane_back"), ButtonKind.Quiet) { Name = "Back", AlignX = Align.Center, Clicked = static () => SceneManager.Load("LoginNew") };
        var table = new TwoChairs(title, back);
        var own = Ready("Own ready");
        var other = Ready("Friend ready");
        own.Changed = isOn => room.IsReady = isOn;
        other.Enabled = false;
        table.Own.Add(own);
        table.Other.Add(other);
        bool isHere = false;
        room.Changed += Show;
        Show();
        scene.Add(new UiRoot { Name = "Friends", Children = { table } });
        scene.Add(new Node("Room") { Components = { room, new SceneMusic { Music = "map" } } });
        table.PopIn();

        void Show()
        {
            (own.IsOn, other.IsOn) = (room.IsReady, room.Friend is { ready: true });
            // Whoever has agreed now is on his way.
            own.Enabled = back.Enabled = !room.AreBothReady;
            title.Text = Vars.read_lok(room.AreBothReady ? "txtPrepareYourselfForMatch" : "txtWaitingBothPlayersReady");
            if (isHere == room.Friend is not null)
                return;
            isHere = !isHere;
            if (room.Friend is { } friend)
                table.Seat(friend.playerName, $"{friend.avatarId}");
            else
                table.Seat(Vars.read_lok("lane_waiting"), "");
        }
    }

    private static Toggle Ready(string name) => new(Vars.read_lok("friends_ready")) { Name = name, AlignX = Align.Center };
}
