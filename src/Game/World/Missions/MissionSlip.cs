using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Model;
using Velmor.Quests;
using Zurazar;

namespace Velmor.World;

/// <summary>A mission with a picture for each victory that it asks for, ticked once it is won.</summary>
internal sealed class MissionSlip : Box
{
    private const float SlipWidth = 330, StepSize = 46;
    private const int MostSteps = 5;

    private readonly Row _steps = new() { Gap = 8 };
    private readonly Label _count = new("", Theme.Heading);
    private readonly RewardStrip _rewards = new(3, 26);
    private (DailyEvent Mission, int Done, bool IsReached)? _shown;

    public MissionSlip(EventType type)
    {
        Type = type;
        Width = SlipWidth;
        Name = $"Mission {type}";
        Padding = (14, 10);
        string texts = type == EventType.SHIP ? "txtDailyShip" : "txtDailyIsland";
        Add(new Row { Gap = 8, Children = { new Label(Vars.read_lok($"{texts}Title_2"), Theme.Heading) { Grow = 1 }, _count } });
        Add(new Label(Vars.read_lok($"{texts}Description_2"), Theme.Body with { Size = 13 }) { Wraps = true, MaxLines = 2 });
        Add(new Row { Gap = 8, Children = { _steps, new Spacer(), Button } });
        Add(_rewards);
        Active = false;
    }

    public EventType Type { get; }

    public Button Button { get; } = new(Vars.read_lok("btnQuest_COLLECT"), ButtonKind.Act) { Name = "Collect", FontSize = 16, MinWidth = 96, MinHeight = 46 };

    public void Show(DailyEvent mission)
    {
        if (Equals(_shown, _shown = (mission, mission.Gained, mission.IsReached)))
            return;
        int done = mission.IsReached ? mission.Needed : mission.Gained;
        _count.Text = $"{done}/{mission.Needed}";
        _steps.DestroyChildren();
        for (var step = 0; step < Math.Min(mission.Needed, MostSteps); step++)
        {
            var picture = new Overlay { Children = { new Icon(QuestPicture.OfFoe(Type == EventType.SHIP), StepSize) } };
            if (step < done)
                picture.Add(new CheckMark(true, 22) { AlignX = Align.End, AlignY = Align.End });
            else
                picture.Opacity = 0.55f;
            _steps.Add(picture);
        }
        Button.Enabled = mission.IsReached;
        _rewards.Show(DailyErrand.Of(mission));
    }
}
