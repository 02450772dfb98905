namespace Velmor.Rules.LaneFight;

/// <summary>What is to happen later in a match. Equal times keep the order in which they were asked for.</summary>
internal sealed class Schedule
{
    private readonly PriorityQueue<Action, (float Due, long Order)> _waiting = new();
    private float _now;
    private long _order;

    public void After(float seconds, Action what) => _waiting.Enqueue(what, (_now + seconds, _order++));

    /// <summary>Forgets what a unit had in mind when it is gone by then.</summary>
    public void After(float seconds, UnitObject unit, Action what) => After(seconds, () =>
    {
        if (!unit.IsGone)
            what();
    });

    public void Step(float time)
    {
        _now += time;
        while (_waiting.TryPeek(out _, out var next) && next.Due <= _now)
            _waiting.Dequeue()();
    }
}
