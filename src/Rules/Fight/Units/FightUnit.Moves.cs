using System.Numerics;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Rules.Fight;

/// <summary>Where the unit walks.</summary>
public partial class FightUnit
{
    private const float OrderDoneSquared = 0.1f;

    /// <summary>Seconds between two looks for the way. Units look in turns.</summary>
    private const int StepsBetweenLooks = 10;

    /// <summary>A unit that gets nowhere for this long squeezes through the crowd for as long again.</summary>
    private const int PatienceSteps = 50;

    private Vector3 _orderedTo;
    private Vector2 _nextPoint;
    private Vector2 _plannedGoal;
    private bool _goesStraight;
    private int _lookAgainAt;
    private Vector2 _progressFrom;
    private int _progressCheckAt;
    private int _squeezesUntil;

    /// <summary>The direction in which the unit walked in this step; zero when it stands.</summary>
    internal Vector2 Heading { get; private set; }

    internal bool Squeezes => Battle.StepCount < _squeezesUntil;

    private bool TakesMoveOrders => Stats.MoveSpeed > 0 && IsAlive && !IsConfused && !IsFeared && !IsStunned && !IsRooted;

    /// <summary>Sends the unit, or its whole squad in formation, to a point. On the way it looks for nobody, but answers blows.</summary>
    public void OrderMove(Vector2 point)
    {
        if (!TakesMoveOrders)
            return;
        if (SquadMembers.Count == 0)
        {
            TakeMoveOrder(point);
            return;
        }
        Face(point);
        var ahead = Facing;
        var right = new Vector2(ahead.Y, -ahead.X);
        for (int i = 0; i < SquadMembers.Count; i++)
        {
            var place = i switch { 1 => right - ahead, 2 => -ahead - right, _ => Vector2.Zero };
            if (SquadMembers[i].IsAlive)
                SquadMembers[i].TakeMoveOrder(point + place);
        }
    }

    private protected virtual void TakeMoveOrder(Vector2 point)
    {
        point = Stats.Flies ? Battle.Arena.Ways.KeepInside(point) : Battle.Arena.Ways.Nearest(point);
        _orderedTo = new(point.X, Position.Y, point.Y);
        ForgetTarget();
        IsUnderMoveOrder = true;
        IsAttacking = false;
    }

    private void Move()
    {
        Heading = Vector2.Zero;
        if (IsStunned || IsRooted || _isProducing)
            return;
        if (IsFeared)
        {
            ForgetTarget();
            IsAttacking = false;
            WalkTo(Battle.GatePosition(Side));
        }
        else if (IsAttacking)
        {
            return;
        }
        else if (IsUnderMoveOrder)
        {
            WalkTo(_orderedTo);
            if (Vector3.DistanceSquared(Position, _orderedTo) < OrderDoneSquared)
                IsUnderMoveOrder = false;
        }
        else if (HasTarget)
        {
            WalkTo(TargetPosition);
        }
    }

    private void WalkTo(Vector3 place)
    {
        var here = Ground;
        var goal = new Vector2(place.X, place.Z);
        LookForWay(here, goal);
        var point = _goesStraight ? goal : _nextPoint;
        var way = point - here;
        float distance = way.Length();
        if (distance < 1e-3f)
            return;
        float step = MathF.Min(SpeedFactor * Stats.MoveSpeed * Battle.StepTime, distance);
        Heading = way / distance;
        Place(here + Heading * step);
        Turn(Heading);
        IsWalking = true;
        WatchProgress(here);
    }

    private void LookForWay(Vector2 here, Vector2 goal)
    {
        if (Stats.Flies)
        {
            _goesStraight = true;
            return;
        }
        bool isAtPoint = !_goesStraight && Vector2.DistanceSquared(here, _nextPoint) < 0.04f;
        bool isNewGoal = Vector2.DistanceSquared(goal, _plannedGoal) > 1;
        if (Battle.StepCount < _lookAgainAt && !isAtPoint && !isNewGoal)
            return;
        _lookAgainAt = Battle.StepCount + StepsBetweenLooks;
        _plannedGoal = goal;
        var reachable = Battle.Arena.Ways.Nearest(goal);
        _nextPoint = Battle.Arena.Ways.NextPoint(here, reachable, SpawnId % Navigation.Lanes);
        _goesStraight = _nextPoint == goal;
    }

    private void WatchProgress(Vector2 here)
    {
        if (Battle.StepCount < _progressCheckAt)
            return;
        // A check that is long overdue means that the unit stood for another reason, such as a fight.
        bool wasWatching = Battle.StepCount == _progressCheckAt;
        float expected = SpeedFactor * Stats.MoveSpeed * PatienceSteps * Battle.StepTime;
        if (wasWatching && Vector2.Distance(here, _progressFrom) < expected * 0.25f)
            _squeezesUntil = Battle.StepCount + PatienceSteps;
        _progressFrom = here;
        _progressCheckAt = Battle.StepCount + PatienceSteps;
    }

    /// <summary>Puts the unit on a point of the ground, or beside it where nobody can stand.</summary>
    internal void Place(Vector2 point)
    {
        point = Stats.Flies ? Battle.Arena.Ways.KeepInside(point) : Battle.Arena.Ways.Nearest(point);
        Position = new(point.X, Position.Y, point.Y);
    }

    private void Face(Vector2 point)
    {
        var way = point - Ground;
        if (way.LengthSquared() > 1e-6f)
            Facing = Vector2.Normalize(way);
    }

    /// <summary>Turns while walking are soft, so that a unit in a crowd does not flicker.</summary>
    private void Turn(Vector2 direction)
    {
        // Written out, since Vector2.Lerp rounds differently on processors that multiply and add in one go.
        var turned = Facing * 0.8f + direction * 0.2f;
        Facing = turned.LengthSquared() > 0.01f ? Vector2.Normalize(turned) : direction;
    }
}
