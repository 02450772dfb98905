using System.Numerics;
using Zurazar;

namespace Velmor.Rules.LaneFight;

/// <summary>The spot in the middle of the field: who stands on it alone for a while never runs out of energy.</summary>
public sealed class EnergyBooster
{
    private const float Radius = 2.4f;
    private const float TimeToCapture = 15;
    private const float TimeHeld = 30;

    private readonly MatchController _match;
    private readonly float[] _scores = new float[2];
    private float _timeLeft;

    internal EnergyBooster(MatchController match) => _match = match;

    public enum States
    {
        Error = 0,
        inactive = 1,
        disabled = 2,
        idle = 3,
        p1Captured = 4,
        p2Captured = 5,
    }

    public States State { get; set; } = States.inactive;

    internal void Step(float time)
    {
        if (State is States.p1Captured or States.p2Captured)
        {
            _timeLeft -= time;
            if (_timeLeft > 0)
                return;
            State = States.disabled;
            foreach (var side in _match.Sides)
                side.HasBoost = false;
        }
        else if (State == States.idle)
        {
            Contest(time);
        }
    }

    private void Contest(float time)
    {
        for (int side = 0; side < 2; side++)
        {
            if (_scores[side] >= TimeToCapture)
            {
                Capture(side);
                return;
            }
        }

        bool first = IsThere(0), second = IsThere(1);
        if (first && second)
            return;
        _scores[0] = first ? _scores[0] + time : 0;
        _scores[1] = second ? _scores[1] + time : 0;
        Tell();
    }

    private void Capture(int side)
    {
        _match.Sides[side].HasBoost = true;
        _timeLeft = TimeHeld;
        State = side == 0 ? States.p1Captured : States.p2Captured;
        Array.Clear(_scores);
        Tell();
    }

    private bool IsThere(int side) => _match.Sides[side].Units.Exists(u => Vector2.Distance(u.Ground, Vector2.Zero) <= Radius);

    private void Tell() => _match.Broadcast(
        NetworkActionE.EnergyBooster,
        new() { EnergyScore1 = (byte)_scores[0], EnergyScore2 = (byte)_scores[1], EnergyStates = State });
}
