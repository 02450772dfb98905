using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Quests;

/// <summary>A slip of paper that says what to do and what it brings; opened, also why.</summary>
internal sealed class QuestNote : Box
{
    private const float Narrow = 286, Wide = 396;

    private readonly Label _title = new("", Theme.Heading);
    private readonly RichLabel _task = new("", Theme.Body) { MaxLines = 3 };
    private readonly Label _reason = new("", Theme.Small with { Size = 13.5f }) { Wraps = true, MaxLines = 5 };

    // What waits to be taken needs all of the width, below the button; what is promised leaves room for the island.
    private readonly RewardStrip _promised = new(5, 25), _waiting = new(5, 25);

    private int _language;

    /// <param name="room">For the picture that lies over its start.</param>
    public QuestNote(float room)
    {
        Padding = (room, 8, 10, 9);
        ComesWhole = true;
        Add(new Column
        {
            Gap = 2,
            Children =
            {
                new Row { Gap = 8, Children = { new Column { Grow = 1, Gap = 2, Children = { _title, _task, _reason, _promised } }, Button } },
                _waiting,
            },
        });
        IsOpen = false;
    }

    public QuestButton Button { get; } = new();

    /// <summary>Its texts are composed, so another language does not reach them by itself.</summary>
    public bool IsTranslated => _language == Vars.language;

    public bool IsOpen
    {
        get;
        set
        {
            field = value;
            Width = value ? Wide : Narrow;
            _title.Active = value;
            _reason.Active = value && _reason.Text.Length > 0;
            _task.FontSize = value ? 15 : 14;
        }
    }

    /// <summary>Says that there is nothing to do, and what comes next.</summary>
    public void ShowNone(string next)
    {
        _title.Active = _reason.Active = _promised.Active = _waiting.Active = false;
        _task.Text = next;
        (Button.Text, Button.Kind, Button.Active) = (Vars.read_lok("btnQuest_START"), ButtonKind.Lead, true);
    }

    public void Show(LiveQuest quest)
    {
        _language = Vars.language;
        (_title.Text, _title.Active) = (Vars.read_lok($"task_{quest.Id}_title"), IsOpen);
        string task = Vars.read_lok($"task_{quest.Id}_text_finish");
        _task.Text = quest is { IsDone: false, Needed: > 1 } ? $"{task} <b>{quest.Gained.Grouped()}/{quest.Needed.Grouped()}</b>" : task;
        // Many reasons begin with the task itself, for lists that show nothing else.
        string reason = Vars.read_lok($"task_{quest.Id}_text_body");
        _reason.Text = reason.StartsWith(task, StringComparison.Ordinal) ? reason[task.Length..].TrimStart() : reason;
        _reason.Active = IsOpen && _reason.Text.Length > 0;
        (quest.IsDone ? _waiting : _promised).Show(quest);
        (quest.IsDone ? _promised : _waiting).Active = false;
        Button.Show(quest);
    }
}
