using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>One of the quests in the corner of the home screen. A press on it tells more, its button leads there or collects.</summary>
public sealed class SmallQuestPrefab : Overlay
{
    private const float MedalSize = 62;

    private readonly QuestMedal _medal = new(MedalSize) { AlignX = Align.Start, AlignY = Align.Center };
    private readonly QuestNote _note = new(MedalSize - 12) { Margin = (22, 0, 0, 0), AlignX = Align.Start };
    private LiveQuest? _quest;

    /// <param name="isFirst">Fingers find this one: a reward to collect stands here, or what comes next.</param>
    public SmallQuestPrefab(bool isFirst = false)
    {
        if (isFirst)
            Name = GuideNames.FirstQuest;
        else
            _note.Button.Name = "Go later";
        AlignX = Align.Start;
        MinHeight = MedalSize;
        _medal.Clicked = _note.Clicked = Toggle;
        _note.Button.Clicked = Go;
        Add(_note);
        Add(_medal);
        Init(null);
    }

    /// <summary>The quest's id; 0 while there is none.</summary>
    public int Id => _quest?.Id ?? 0;

    /// <summary>It tells all about its quest.</summary>
    public bool shown { get => _note.IsOpen; private set => _note.IsOpen = value; }

    /// <summary>Shows a quest, or that there is room for one.</summary>
    public void Init(LiveQuest? quest)
    {
        if (quest is not null && quest == _quest && _note.IsTranslated)
            return;
        var before = _quest;
        _quest = quest;
        _medal.Quest = quest;
        _note.Active = quest is not null;
        if (quest is null)
        {
            shown = false;
            return;
        }
        _note.Show(quest);
        if (before?.Id != quest.Id)
        {
            shown = false;
            this.SlideIn(-360, 0);
        }
        else if (quest.Progress > before.Progress)
        {
            _medal.Cheer();
        }
    }

    public void Show()
    {
        if (_quest is null)
            UIController.uic?.MissingLockOn(UIController.NoQuest);
        else
            shown = true;
    }

    public void Hide() => shown = false;

    public void Toggle()
    {
        UiRoot.Sound?.Invoke("defaultclick");
        if (shown)
            Hide();
        else
            Show();
    }

    public void Go()
    {
        if (_quest is not null)
            RewardsGoBtn.GoOrCollect(_quest, _medal);
    }
}
