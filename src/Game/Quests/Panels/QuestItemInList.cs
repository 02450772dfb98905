using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>A quest in the list: what it is about, why, and what it brings. One that is done is collected here, any other one leads to its goal.</summary>
internal sealed class QuestItemInList : Box
{
    public const float RowHeight = 118;

    private readonly QuestMedal _medal = new(86);
    private readonly Face _giver = new("", 36) { AlignX = Align.End, AlignY = Align.End, Margin = (0, 0, -8, -4) };
    private readonly Label _title = new("", Theme.Heading with { Size = 20 });
    private readonly Label _description = new("", Theme.Body with { Size = 15 }) { Wraps = true, MaxLines = 2 };
    private readonly RewardStrip _rewards = new(5, 31);
    private readonly Label _count = new("", Theme.Heading with { Size = 19 }) { TextAlign = Align.Center };
    private readonly Icon _way = new("forward", 26) { Color = Theme.Blue, Edge = Theme.Cream };
    private readonly QuestButton _collect = new() { Name = "Collect", MinHeight = 56, FontSize = 18 };
    private LiveQuest? _quest;

    public QuestItemInList()
    {
        Padding = (14, 8, 16, 10);
        Pack = Align.Center;
        _collect.Clicked = GoQuest;
        Add(new Row
        {
            Gap = 16,
            Children =
            {
                new Overlay { _medal, _giver },
                new Column { Grow = 1, Gap = 3, Children = { _title, _description, _rewards } },
                _count,
                _way,
                _collect,
            },
        });
    }

    public void SetCard(LiveQuest quest)
    {
        _quest = quest;
        Name = $"QuestElement_{quest.Id}";
        _medal.Quest = quest;
        _giver.Picture = Pictures.KeyOf(Speaker.Of(quest.Definition.npc_id).Character);
        _title.Text = Vars.read_lok($"task_{quest.Id}_title");
        _description.Text = Vars.read_lok($"task_{quest.Id}_text_body");
        _rewards.Show(quest);
        _collect.Show(quest);
        _collect.Active = quest.IsDone;
        _way.Active = !quest.IsDone;
        _count.Active = !quest.IsDone && quest.Needed > 1;
        _count.Text = $"{quest.Gained.Grouped()} / {quest.Needed.Grouped()}";
        Clicked = quest.IsDone ? null : GoQuest;
        Invalidate();
    }

    protected override void StateChanged() => Invalidate();

    protected override void Paint(SKCanvas canvas)
    {
        base.Paint(canvas);
        if (_quest is { IsDone: true })
            canvas.Fill(SKRect.Create(Size), 13, Theme.Gold.WithAlpha(60));
        else if (IsHovered)
            canvas.Fill(SKRect.Create(Size), 13, Theme.White.WithAlpha(120));
    }

    private void GoQuest() => RewardsGoBtn.GoOrCollect(_quest!, _collect.Active ? _collect : this);
}
