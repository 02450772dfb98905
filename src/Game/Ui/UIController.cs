using System.Collections;
using Velmor.Engine.Scenes;
using Velmor.Engine.Services;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Zurazar;

namespace Velmor.Ui;

/// <summary>
/// The home screen's hub: whatever wants to tell the player something on the island comes here. Windows are
/// opened by <see cref="Show{T}()"/> or by <see cref="Panel.Open"/>; both count as being on screen by themselves.
/// </summary>
public partial class UIController : Component, IConnectionSigns
{
    private readonly Dictionary<Type, Panel> _windows = [];
    private readonly List<Node> _covers = [];
    private static readonly List<Node> s_open = [];

    static UIController() => GameLoop.OnReset(() =>
    {
        s_open.Clear();
        s_untold.Clear();
        uic = null;
        openChooseName = false;
        LevelCelebrated = null;
    });

    /// <summary>The hub of the island that was shown last; ask whether it still exists.</summary>
    public static UIController? uic { get => field.IfExists(); private set; }

    /// <summary>Asks for the name panel as soon as there is an island.</summary>
    public static bool openChooseName { get; set; }

    /// <summary>What always lies over the island.</summary>
    public HomeScreen Screen { get; internal set; } = null!;

    /// <summary>Whoever has something to say.</summary>
    public Narrator Narrator { get; } = new();

    /// <summary>The scene shows what the last record says; news of the player wait for it.</summary>
    public Func<bool> IsSceneReady { get; set; } = static () => true;

    public Node? BadNetworkPanel { get; set; }

    public Node? BadNetworkPanelMax { get; set; }

    public Node? LostConnectionPanel { get; set; }

    /// <summary>
    /// Something covers the island, so notices wait. It is looked up and never stored: no closed window can
    /// leave it behind.
    /// </summary>
    public bool panelIsOnScreen => Modals.Count > 0 || _covers.Exists(static cover => cover.Exists() && cover.ActiveInTree);

    /// <summary>Rewards need not wait for the island: a panel shows that lets them through.</summary>
    internal static bool LetsRewardsThrough => s_open.Exists(static panel => panel.Exists() && panel.ActiveInTree);

    /// <summary>Rewards that come while this panel shows open at once, over it.</summary>
    public static void LetRewardsShowOver(Node? panel)
    {
        s_open.RemoveAll(static former => !former.Exists());
        if (panel is not null)
            s_open.Add(panel);
    }

    /// <summary>Has notices wait while a node shows that is no window.</summary>
    public void AddCover(Node cover) => _covers.Add(cover);

    /// <summary>Opens a window; there is at most one of a kind.</summary>
    public T Show<T>() where T : Panel, new() => Show(static () => new T());

    public T Show<T>(Func<T> create) where T : Panel
    {
        if (WindowOf<T>() is { } open)
            return open;
        var window = create();
        _windows[typeof(T)] = window;
        window.Open();
        return window;
    }

    /// <summary>The open window of a kind.</summary>
    public T? WindowOf<T>() where T : Panel =>
        _windows.GetValueOrDefault(typeof(T)) is T window && Modals.IsOpen(window) ? window : null;

    protected override void OnCreated()
    {
        uic = this;
        WebExceptionReseter.Signs = this;
    }

    protected override void OnShown()
    {
        uic = this;
        LocalNotifications.Due += CallPlayer;
        Refusal.Raised += Refuse;
        PlayerData.Applied += ShowProgress;
        NPCNaratorHelper.helper.ShowNarratorTalkPanelEvent += NpcStart;
    }

    protected override void OnHidden()
    {
        LocalNotifications.Due -= CallPlayer;
        Refusal.Raised -= Refuse;
        PlayerData.Applied -= ShowProgress;
        NPCNaratorHelper.helper.ShowNarratorTalkPanelEvent -= NpcStart;
    }

    protected override void OnStarted()
    {
        UnifiedAnalyticsHelper.SendFirst(Vars.prefFirstBase, "First_Base", $"{UnifiedAnalyticsHelper.FacebookString}First Time In The Base");
        AudioContorller.ToggleMusic();
        Run(ReadPlayer());
    }

    private IEnumerator ReadPlayer()
    {
        yield return Wait.Until(IsSceneReady);
        CheckLevel();
        TellMissed();
        TellMissedAnswers();
        if (HttpClient.TakeLostPress())
            Notices.Show(Vars.read_lok("txtLostPress"), "refresh", seconds: 7);
        TellOfLink();
        SetPwrPoints();
        LoadAvatar().LogFailure();
        SetPlayerLeague().LogFailure();
    }

    protected override void OnFrame()
    {
        if (!openChooseName)
            return;
        openChooseName = false;
        // A quest asks, and pays for the answer: only a name closes the question, and the present one will do.
        Show<ChooseNamePanel>().CanClose = false;
    }
}
