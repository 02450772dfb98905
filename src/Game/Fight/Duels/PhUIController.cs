using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Social;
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
        var back = new Button(Vars.read_lok("lane_back"), ButtonKind.Quiet) { Name = "Back", Clicked = () => GoHome(isAlone: room.IsRefused) };
        var ready = new Button(Vars.read_lok("friends_ready"), ButtonKind.Fight)
        {
            Name = "Ready",
            Icon = "Swords",
            MinWidth = 190,
            Clicked = () => room.IsReady = !room.IsReady,
        };
        var table = new TwoChairs(title, new Row { Gap = 14, Pack = Align.Center, Children = { back, ready } });
        var (own, other) = (Tick(), Tick());
        bool isHere = false;
        table.Own.Add(own);
        table.Other.Add(other);
        table.Seat(launch.OpponentName, "");
        room.Changed += Show;
        Show();
        scene.Add(new UiRoot { Name = "Friends", Children = { table } });
        scene.Add(new Node("Room") { Components = { room, new EmailTimeCheck(), new WayOut(back), new SceneMusic { Music = "map" } } });
        table.PopIn();

        void Show()
        {
            // Nobody comes to whom it would matter.
            ready.Active = !room.IsRefused;
            Set(own, room.IsReady && !room.IsRefused);
            Set(other, room.Friend is { ready: true });
            ready.Kind = room.IsReady ? ButtonKind.Chosen : ButtonKind.Fight;
            // Whoever has agreed now is on his way.
            ready.Enabled = back.Enabled = !room.AreBothReady;
            title.Text = room switch
            {
                { IsRefused: true } => InvitePanel.RefusalOf(launch.OpponentName),
                { AreBothReady: true } => Vars.read_lok("txtPrepareYourselfForMatch"),
                { IsLeft: true } => string.Format(Vars.read_lok("friends_left"), launch.OpponentName),
                { IsLate: true, Friend: null } => string.Format(Vars.read_lok("friends_late"), launch.OpponentName),
                _ => Vars.read_lok("txtWaitingBothPlayersReady"),
            };
            if (isHere == room.Friend is not null)
                return;
            isHere = !isHere;
            if (room.Friend is { } friend)
                table.Seat(friend.playerName, $"{friend.avatarId}");
            else
                table.Seat(launch.OpponentName, "");
        }
    }

    /// <param name="isAlone">The friend has said that he does not come.</param>
    private static void GoHome(bool isAlone)
    {
        if (!isAlone)
            FriendlyFights.TurnBack();
        SceneManager.Load("LoginNew");
    }

    private static Icon Tick() => new("check", 46) { AlignX = Align.Center, Color = Theme.Green, Opacity = 0 };

    private static void Set(Icon tick, bool isOn)
    {
        if (isOn && tick.Opacity == 0)
            tick.Bounce(0.4f);
        tick.Opacity = isOn ? 1 : 0;
    }
}
