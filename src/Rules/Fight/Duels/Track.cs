using System.Numerics;

namespace Velmor.Rules.Fight.Duels;

/// <summary>Where a unit was at which moment, as far as that was told.</summary>
internal sealed class Track(double moment, Vector3 place, Vector2 facing)
{
    private readonly Queue<Point> _ahead = [];
    private Point _last = new(moment, place, facing);
    private Point _latest = new(moment, place, facing);

    public Vector3 Place { get; private set; } = place;

    public Vector2 Facing { get; private set; } = facing;

    public bool IsMoving { get; private set; }

    public void Add(double moment, Vector3 place, Vector2 facing)
    {
        // Nothing is told of a unit that stands: it leaves where it stood just now, not when it came there.
        if (moment - _latest.Moment > DuelRules.Beat * 1.5)
            _ahead.Enqueue(_latest with { Moment = moment - DuelRules.Beat });
        _ahead.Enqueue(_latest = new(moment, place, facing));
    }

    public void GoTo(double moment)
    {
        while (_ahead.TryPeek(out var next) && next.Moment <= moment)
            _last = _ahead.Dequeue();
        if (!_ahead.TryPeek(out var goal) || moment <= _last.Moment)
        {
            (Place, Facing, IsMoving) = (_last.Place, _last.Facing, false);
            return;
        }
        float share = (float)((moment - _last.Moment) / (goal.Moment - _last.Moment));
        (Place, Facing) = (Vector3.Lerp(_last.Place, goal.Place, share), Vector2.Lerp(_last.Facing, goal.Facing, share));
        IsMoving = Vector3.DistanceSquared(_last.Place, goal.Place) > 1e-4f;
    }

    private readonly record struct Point(double Moment, Vector3 Place, Vector2 Facing);
}
