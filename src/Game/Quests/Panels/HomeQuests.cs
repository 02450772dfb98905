using System.Collections;
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>What to do next, in the corner of the home screen where the helpers speak: for a newcomer one hint, later up to three quests.</summary>
internal sealed class HomeQuests : Column
{
    /// <summary>Seconds without a quest after which the hint says that there is none.</summary>
    private const double Patience = 4;

    private readonly UIController _hub;
    private readonly QuestHint _hint = new();
    private readonly IconButton _list;

    /// <summary>Quests that have called already.</summary>
    private readonly HashSet<int> _known = [];
    private bool _isAside;
    private double _hadQuestAt = Time.RealNow;

    public HomeQuests(UIController hub)
    {
        _hub = hub;
        (AlignX, AlignY) = (Align.Start, Align.End);
        Margin = (16, 0, 0, 20);
        Gap = 10;
        foreach (var quest in smallQuestPrefab)
            Add(quest);
        Add(_hint);
        _list = hub.Screen.Buttons.Offer(5, "Book", Vars.read_lok("txtQuests"), ButtonKind.Lead, () => _hub.Run(OpenList()));
        hub.OpenQuests = _list.Clicked;
        hub.NextQuest = NextChapter.Find;
        Add(new RewardsGoBtn());
        Add(new Ticker(Refresh));
        Refresh();
    }

    /// <summary>The bubbles from top to bottom.</summary>
    public SmallQuestPrefab[] smallQuestPrefab { get; } = [new(isFirst: true), new(), new()];

    private void Refresh()
    {
        _list.Badge = QuestChoice.ForPanel(PlayerQuests.All, QuestChoice.Hall).Count(static quest => quest.IsDone);
        // Whoever speaks has the corner.
        StepAside(_hub.Narrator.IsInQuestCorner || Modals.IsShow);
        var quests = QuestChoice.ForHome(PlayerQuests.All, QuestChoice.Hall, QuestConditions.Hold).ToArray();
        // Nobody wants to hear those that were there all along.
        bool isFirstLook = _known.Count == 0;
        if (quests.Count(quest => _known.Add(quest.Id)) > 0 && !isFirstLook)
            Call();
        // Without any, the one hint is enough.
        bool isList = QuestChoice.IsList && quests.Length > 0;
        for (var i = 0; i < smallQuestPrefab.Length; i++)
        {
            smallQuestPrefab[i].Active = isList;
            smallQuestPrefab[i].Init(isList ? quests.ElementAtOrDefault(i) : null);
        }
        bool isLed = QuestChoice.IsBeginner;
        int led = QuestControllerNew.controller?.LedTo ?? 0;
        // From the list of all, the finger also leads to a quest that would not call by itself yet.
        var told = QuestChoice.ForHome(PlayerQuests.All, QuestChoice.Hall, quest => quest.Id == led || quests.Contains(quest)).ToArray();
        var hint = QuestChoice.ForHint(told, led, QuestControllerNew.controller?.QuestId ?? 0);
        // The next quest begins a moment after the last one was collected.
        if (hint is not null || isLed || PlayerQuests.All.Count == 0)
            _hadQuestAt = Time.RealNow;
        if (!isList && hint is null && !isLed && Time.RealNow - _hadQuestAt > Patience)
            _hint.ShowNone();
        else
            _hint.Show(isList ? null : hint, hasButton: !isLed);
    }

    /// <summary>After the sound of the reward, with which most quests begin.</summary>
    private void Call() => Motion.Run(this, 0.5f, static _ => { }, static () => UiRoot.Sound?.Invoke("quest_new"), name: "call");

    private static bool HasListed() => QuestChoice.ForPanel(PlayerQuests.All, QuestChoice.Hall).Any();

    /// <summary>An empty list would say less than the reminder, which is not true while the next quest is only beginning.</summary>
    private IEnumerator OpenList()
    {
        while (!HasListed() && QuestControllerNew.IsMovingOn)
            yield return null;
        if (HasListed())
            _hub.Show<QuestPanel>();
        else
            _hub.MissingLockOn(UIController.NoQuest);
    }

    private void StepAside(bool isAside)
    {
        if (_isAside == isAside)
            return;
        _isAside = isAside;
        this.MoveTo(new SKPoint(!isAside ? 0 : IsMirrored ? 500 : -500, 0));
    }
}
