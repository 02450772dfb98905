namespace Velmor.Events;

/// <summary>How the wheel comes to rest: even at first, then ever slower, half a degree before the one that was drawn.</summary>
/// <param name="slice">The slice that ends under the fork.</param>
public sealed class WheelTurn(int slice)
{
    /// <summary>Degrees that a slice takes.</summary>
    public const float Slice = 60;

    /// <summary>Five times round, before the first slice.</summary>
    private const float Rounds = -1800;

    /// <summary>Degrees a second.</summary>
    private const float Fastest = 300, Slowest = 1.2f;

    private const float Tolerance = 0.5f;

    private readonly float _target = Rounds + slice * Slice;

    /// <summary>In degrees, clockwise.</summary>
    public float Angle { get; private set; }

    public bool IsOver { get; private set; }

    public void Step(float seconds)
    {
        if (IsOver)
            return;
        float wanted = (_target - Angle) * MathF.Min(1, seconds);
        Angle += Math.Clamp(wanted, -Fastest * seconds, -Slowest * seconds);
        if (Angle - _target < Tolerance)
            (Angle, IsOver) = (_target + Tolerance, true);
    }
}
