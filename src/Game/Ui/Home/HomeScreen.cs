using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;

namespace Velmor.Ui;

/// <summary>The interface that always lies over the island. The hub <see cref="UIController"/> sits on it.</summary>
public sealed class HomeScreen : Overlay
{
    /// <summary>Labels of the world lie below it.</summary>
    public const int LayerOrder = 100;

    private HomeScreen(UIController hub)
    {
        WorksBesideWindows = true;
        Header = new Header(hub.AvatarPanOn, hub.PwrPanelOn, hub.RankingOn, hub.RubyPanelOn);
        Add(Header);
        Add(Buttons);
        Add(SideButtons);
        Add(Notice = new NoticeBar(hub.CloseInfoFinishP));
        Notices.Above = Notice;
        Add(new IconButton("gear", 48) { Name = "Options", AlignX = Align.End, AlignY = Align.Start, Margin = 14, Clicked = hub.OptionsPanelOn });
        Add(new InternetConnection { imgNoConn = Offline });
        Add(new Refresher(this, hub));
    }

    public Header Header { get; }
    public NoticeBar Notice { get; }
    public HomeButtons Buttons { get; } = new();
    public SideButtons SideButtons { get; } = new();
    private ConnectionSign Offline { get; } = new(Vars.read_lok("txtOffline"), covers: false, isLow: true);

    /// <summary>Adds hub and interface to the island's scene.</summary>
    public static UIController AddTo(Scene scene)
    {
        var hub = new UIController();
        hub.Screen = new HomeScreen(hub);
        hub.BadNetworkPanel = new ConnectionSign(Vars.read_lok("txtSlowConnection"), covers: false);
        hub.BadNetworkPanelMax = new ConnectionSign(Vars.read_lok("txtSlowConnection"), covers: true);
        hub.GlobalLoadingScreen = new LoadingScreen();
        hub.LostConnectionPanel = new LostConnection(() => SceneManager.FindComponent<WebExceptionReseter>()?.ReturnToLoing());
        scene.Add(new UiRoot(LayerOrder) { Name = "Home screen", Components = { hub, new Guide() }, Children = { hub.Screen } });
        scene.Add(new UiRoot(LayerOrder + 50) { Name = "Speech", Children = { hub.Narrator } });
        hub.AddCover(hub.Narrator);
        // Above all windows: nothing else works while they show.
        scene.Add(new UiRoot(Modals.LayerOrder + 100)
        {
            Name = "Connection",
            Children = { hub.Screen.Offline, hub.BadNetworkPanel, hub.BadNetworkPanelMax, hub.GlobalLoadingScreen, hub.LostConnectionPanel },
        });
        foreach (var cover in (Node[])[hub.BadNetworkPanelMax, hub.GlobalLoadingScreen, hub.LostConnectionPanel])
            hub.AddCover(cover);
        return hub;
    }

    /// <summary>Values change in many places; reading them a few times a second is cheaper than telling each other.</summary>
    private sealed class Refresher(HomeScreen screen, UIController hub) : Component
    {
        private const double Interval = 0.1;
        private double _next;

        protected override void OnFrame()
        {
            if (Time.RealNow < _next)
                return;
            _next = Time.RealNow + Interval;
            screen.Header.Refresh();
            screen.Buttons.Refresh();
            screen.SideButtons.Refresh();
            screen.SideButtons.IsAside = Modals.IsBesideView;
            screen.Buttons.IsAside = hub.Narrator.Active && !hub.Narrator.IsAbout(screen.Buttons) || Modals.IsShow || screen.SideButtons.IsAside;
        }
    }
}
