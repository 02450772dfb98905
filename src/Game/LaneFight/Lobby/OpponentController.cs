using messages;
using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>The scene "ChooseOpponent": a list of everybody who waits there, too.</summary>
public sealed class OpponentController : Component
{
    public const string Scene = "ChooseOpponent";

    private const float ListEvery = 5;

    private readonly Column _list = new() { Gap = 8 };
    private readonly ScrollView _others = new() { Grow = 1, Active = false };
    private readonly Label _nobody = new(Vars.read_lok("lane_nobody"), Theme.Body with { Size = 18 }) { Wraps = true, TextAlign = Align.Center };
    private readonly Column _empty = new() { Gap = 14, Pack = Align.Center, Grow = 1 };
    private readonly OpponentChoice _choice = new(MessageClient.Authorization);
    private bool _isDone, _wasConnected;

    public static void Build(Scene scene)
    {
        var opponents = new OpponentController();
        opponents._others.Add(opponents._list);
        opponents._empty.Add(Speaker.Of(Character.GeneralGreen).Portrait(120));
        opponents._empty.Add(opponents._nobody);
        var back = new Button(Vars.read_lok("lane_back"), ButtonKind.Quiet) { Name = "Back", AlignX = Align.Center, Clicked = LaneDoor.Return };
        var window = new Panel(Vars.read_lok("lane_choose"))
        {
            CanClose = false,
            Width = 560,
            Height = 400,
            Children =
            {
                opponents._empty,
                opponents._others,
                back,
            },
        };
        scene.Add(new UiRoot { Name = "Opponents", Children = { window } });
        scene.Add(new Node("Choice") { Components = { opponents, new WayOut(back) } });
    }

    protected override void OnStarted()
    {
        _choice.Listed += Show;
        _choice.Challenged += Ask;
        Enter().LogFailure();
        InvokeLater("List", _choice.Refresh, ListEvery, repeatEvery: ListEvery);
    }

    protected override void OnFrame()
    {
        if (_isDone)
            return;
        _choice.Advance();
        if (_wasConnected && !_choice.IsConnected)
            TellOfLoss();
        _wasConnected = _choice.IsConnected;
        if (!_choice.IsReady)
            return;
        _isDone = true;
        var (server, client) = _choice.HandOver();
        LaneSession.Begin(new()
        {
            FightId = 0,
            Server = server,
            Client = client,
            Units = LobbyConnect.Deck(0),
            Spells = LobbyConnect.Spells(0),
            OpponentName = _choice.Opponent!.OpponentName,
            OpponentFace = $"{_choice.Opponent.Info?.Avatarid ?? 0}",
            OpponentLevels = _choice.OpponentLevels,
            Again = static () => SceneManager.Load(Scene),
        });
        SceneManager.LoadAsync(LaneFightScene.Name);
    }

    protected override void OnDestroyed() => _choice.Dispose();

    private async Task Enter()
    {
        if (!await _choice.Start() && this.Exists())
            TellOfLoss();
    }

    private void TellOfLoss()
    {
        Show([]);
        _nobody.Text = Vars.read_lok("lane_gone");
    }

    private void Show(IReadOnlyList<MatchmakerLobbyUserInfoT> users)
    {
        foreach (var row in _list.Children.ToArray())
            row.Destroy();
        MatchmakerLobbyUserInfoT[] others = [.. users.Where(user => user.Id != (ulong)PlayerData.PlayerID)];
        _empty.Active = others.Length == 0;
        _others.Active = others.Length > 0;
        foreach (var user in others)
        {
            _list.Add(new Row
            {
                Gap = 12,
                Children =
                {
                    new Face($"{user.ExtraInfo?.Avatarid ?? 0}", 54),
                    new Label(user.Username, Theme.Heading) { Grow = 1, AlignY = Align.Center },
                    new BattlePoints(PointsOf(user)),
                    new Button(Vars.read_lok("lane_challenge"), ButtonKind.Fight) { Name = $"Challenge {user.Id}", Clicked = () => Challenge(user) },
                },
            });
        }
    }

    private void Challenge(MatchmakerLobbyUserInfoT user) => Confront(user, "lane_dare", "lane_challenge", isSure =>
    {
        if (!isSure)
            return;
        _choice.Challenge(user);
        Notices.Show(Vars.read_lok("friends_challenged"));
    });

    private void Ask(MatchmakerLobbyUserInfoT user) => Confront(user, "lane_challenged", "fight_ready", accepts =>
    {
        // The line belongs to the fight as soon as there is one.
        if (!_isDone)
            _choice.Reply(user, accepts);
    });

    /// <summary>Shows who it would be against. Whoever closes the window does not want to.</summary>
    internal static void Confront(MatchmakerLobbyUserInfoT user, string question, string yes, Action<bool> decided)
    {
        bool isSure = false;
        var panel = new Panel(user.Username) { Closed = () => decided(isSure) };
        panel.Add(new Face($"{user.ExtraInfo?.Avatarid ?? 0}", 110) { AlignX = Align.Center });
        panel.Add(new BattlePoints(PointsOf(user)));
        panel.Add(new Label(Vars.read_lok(question), Theme.Heading) { Wraps = true, MaxWidth = 380, TextAlign = Align.Center });
        panel.Add(new Row
        {
            new Button(Vars.read_lok("btnNo"), ButtonKind.Quiet) { Name = "Refuse", Grow = 1, Clicked = panel.Close },
            new Button(Vars.read_lok(yes), ButtonKind.Fight)
            {
                Name = "Accept",
                Grow = 1,
                Clicked = () =>
                {
                    isSure = true;
                    panel.Close();
                },
            },
        });
        panel.Open();
    }

    private static int PointsOf(MatchmakerLobbyUserInfoT user) => (int)(user.ExtraInfo?.Battlepoints ?? 0);
}
