using System.Collections;
using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Island.Scenery;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Daily;
using Velmor.Rules.Quests;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Events;

/// <summary>
/// Where the player meets the day's tasks: a menu board on the square, a button with the number of
/// rewards that wait, and the panel behind both.
/// </summary>
public sealed class DailyEventGraphicController(UIController hub) : Component
{
    private const int ButtonPlace = 3;
    private const float BoardSize = 1.5f;

    private static readonly Vector2 s_place = new(2, 9.1f);

    private IconButton? _button;
    private bool _isOpen;

    static DailyEventGraphicController() => GameLoop.OnReset(() => instance = null);

    public static DailyEventGraphicController? instance { get => field.IfExists(); private set; }

    /// <summary>Adds the day's tasks to a scene with a home screen.</summary>
    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island)
    {
        var board = Symbol.Slate.Model().CreateNode("Menu board");
        board.Tag = GuideNames.Daily;
        board.Position = new(s_place.X, IslandMap.HeightAt(s_place), s_place.Y);
        board.Scale = new(BoardSize);
        board.Add(new BoxCollider { Centre = new(0, 0.5f, 0), Size = new(1, 1, 0.6f) });
        scene.Add(board);
        var screen = new DailyEventGraphicController(hub);
        island.Entries.Add(GuideNames.Daily, _ => screen.OpenDailyPanel());
        scene.Add(new Node("Daily events") { Components = { new DailyEventController(), screen } });
    }

    public void OpenDailyPanel()
    {
        if (_isOpen)
            hub.Show<DailyPanel>();
        else
            Refusal.Raise(new("txtDailyLocked"));
    }

    public void CloseDailyPanel() => hub.WindowOf<DailyPanel>()?.Close();

    /// <summary>The menu makes room for what was won, and comes back for as long as another dish waits on it.</summary>
    public void ServeNext() => Run(ComeBack());

    protected override void OnCreated() => instance = this;

    protected override void OnStarted()
    {
        _button = hub.Screen.Buttons.Offer(ButtonPlace, nameof(Symbol.Slate), Vars.read_lok("txtDailyButton"), ButtonKind.Lead, OpenDailyPanel);
        InvokeLater(nameof(SetPending), SetPending, 0, repeatEvery: 0.5);
    }

    protected override void OnShown() => DailyEventController.Reached += Tell;

    protected override void OnHidden() => DailyEventController.Reached -= Tell;

    /// <summary>The button says how many rewards wait. Before the first task there is none.</summary>
    private void SetPending()
    {
        _isOpen = DailyChoice.Kinds.Any(DailyEventController.CanCheckEvents);
        _button!.Active = _isOpen;
        hub.OpenDaily = _isOpen ? OpenDailyPanel : null;
        _button.Badge = DailyEventController.DailyEventsD.Values.Count(static daily => daily.Status == DailyEventStatus.AWAITINGCOLLECT);
    }

    private void Tell(DailyEvent daily)
    {
        // Whoever has fetched the reward in the window that was open needs no invitation.
        hub.InfofinishOn(Vars.read_lok("txtDailyReached"), Vars.read_lok("txtDailyReachedText"), QuestSubjects.Of(daily.GoalId),
            isStillNews: () => daily.Status == DailyEventStatus.AWAITINGCOLLECT);
        UiRoot.Sound?.Invoke("quest_done");
        _button?.Bounce();
    }

    private IEnumerator ComeBack()
    {
        yield return Wait.While(() => hub.modernCounterEnd < hub.modernCounterStart);
        yield return new WaitForUIPanelDisappear();
        if (DailyEventController.DailyEventsD.Values.Any(static daily => daily.Status == DailyEventStatus.AWAITINGCOLLECT))
            OpenDailyPanel();
    }
}
