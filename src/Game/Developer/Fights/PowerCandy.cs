using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.LaneFight;
using Velmor.Rules.LaneFight;
using Velmor.Rules.LaneFight.View;
using Zurazar;

namespace Velmor.Developer;

/// <summary>Twice in a fight the spot in the middle can be taken: whoever holds it for a while has energy for half a minute.</summary>
internal sealed class PowerCandy(ToldFight fight) : Component
{
    private const float MostScore = 15;

    private static readonly (float From, float To, EnergyBooster.States State, string Text)[] s_schedule =
    [
        (0, 40, EnergyBooster.States.inactive, ""),
        (40, 50, EnergyBooster.States.disabled, "Power Candy Available in 10 seconds"),
        (50, 51, EnergyBooster.States.idle, "Power Candy Ready!\nCapture the area and hold for 10 seconds"),
        (95, 96, EnergyBooster.States.disabled, "Power Candy Deactivated"),
        (140, 142, EnergyBooster.States.disabled, "Power Candy Available\nin 10 seconds"),
        (150, 151, EnergyBooster.States.idle, "Power Candy Ready!"),
        (195, 196, EnergyBooster.States.disabled, "Power Candy Deactivated"),
    ];

    private readonly ProgressBar[] _bars = [Bar(), Bar()];
    private int _told = -1;

    protected override void OnStarted()
    {
        fight.Heard += Hear;
        UiRoot.OfOrder(0).Add(new Row
        {
            AlignX = Align.Center,
            AlignY = Align.Start,
            Margin = (0, 84, 0, 0),
            Gap = 10,
            Children = { _bars[0], new Icon("3001", 34), _bars[1] },
        });
    }

    protected override void OnDestroyed() => fight.Heard -= Hear;

    protected override void OnFrame()
    {
        if (SceneManager.FindComponent<LaneHost>()?.Match is not { MatchTimer: > 0 } match)
            return;
        int now = StepAt(match.MatchTimer);
        if (now < 0 || now == _told)
            return;
        _told = now;
        match.Booster.State = s_schedule[now].State;
        if (s_schedule[now].Text.Length > 0)
            Notices.Show(s_schedule[now].Text, seconds: 4);
    }

    /// <summary>The step of the schedule that begins at a second of the fight; -1 while nothing changes.</summary>
    internal static int StepAt(float seconds) => Array.FindIndex(s_schedule, step => seconds >= step.From && seconds < step.To);

    private static ProgressBar Bar() => new() { Width = 150 };

    private void Hear(NetworkAction action)
    {
        if (action.ActionType != NetworkActionE.EnergyBooster)
            return;
        (_bars[0].Value, _bars[1].Value) = (action.PObject.EnergyScore1 / MostScore, action.PObject.EnergyScore2 / MostScore);
        // The host tells of a capture by the new state, and begins to count anew at once.
        if (action.PObject.EnergyStates is EnergyBooster.States.p1Captured or EnergyBooster.States.p2Captured)
        {
            bool isOwn = (action.PObject.EnergyStates == EnergyBooster.States.p1Captured) == (fight.OwnSide == 0);
            Notices.Show($"{(isOwn ? "You" : "Enemy")} got Power Candy\nfor next 30 seconds!", seconds: 4);
        }
    }
}
