using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>The one quest that a newcomer is told of, by whoever gives it.</summary>
internal sealed class QuestHint : Overlay
{
    private const float FaceSize = 76;

    private readonly Face _face = new("", FaceSize) { AlignX = Align.Start, AlignY = Align.Center };
    private readonly QuestNote _note = new(FaceSize - 20) { Margin = (34, 0, 0, 0), AlignX = Align.Start, IsOpen = true };
    private LiveQuest? _quest;
    private string _next = "";

    public QuestHint()
    {
        AlignX = Align.Start;
        _note.Button.Clicked = () =>
        {
            if (_quest is null)
                UIController.uic?.MissingLockOn(UIController.NoQuest);
            else
                RewardsGoBtn.GoOrCollect(_quest, _note.Button);
        };
        Add(_note);
        Add(_face);
        Motion.Run(this, _ =>
        {
            // Beside a building's window there is room for a narrow one, in a nearly square window no more.
            bool hasRoom = !Modals.IsBesideView;
            if (_quest is not null && _note.IsOpen != hasRoom)
                _note.IsOpen = hasRoom;
            return true;
        });
        Active = false;
    }

    /// <summary>There is nothing to do right now; the button says so as well, and leads to what comes next.</summary>
    public void ShowNone()
    {
        string next = $"{Vars.read_lok("task_0_text_finish")} {NextChapter.Find().Text}";
        bool isKnown = _quest is null && Active;
        if (isKnown && next == _next)
            return;
        (_quest, _next, Active) = (null, next, true);
        _face.Picture = Pictures.KeyOf(Character.Lucy);
        _note.ShowNone(next);
        if (!isKnown)
            this.SlideIn(-460, 0);
    }

    /// <param name="hasButton">The player may ask for the way; a reward can be taken in any case.</param>
    public void Show(LiveQuest? quest, bool hasButton)
    {
        bool isKnown = quest == _quest;
        if (isKnown && (quest is null ? !Active : _note.IsTranslated))
            return;
        bool isNew = quest?.Id != _quest?.Id;
        _quest = quest;
        Active = quest is not null;
        if (quest is null)
            return;
        _face.Picture = Pictures.KeyOf(Speaker.Of(quest.Definition.npc_id).Character);
        _note.Show(quest);
        _note.Button.Active = hasButton || quest.IsDone;
        if (isNew)
            this.SlideIn(-460, 0);
        if (isNew || isKnown)
            return;
        _note.Button.Bounce();
        UiRoot.Sound?.Invoke(quest.IsDone ? "quest_done" : "quest_step");
    }
}
