using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>
/// Keeps room between units. Nobody is ever blocked for good: pushes are soft, walkers slip past whoever stands, and a
/// unit that still gets nowhere squeezes through.
/// </summary>
internal sealed class Crowd
{
    private const float Room = 1;
    private const float Softness = 0.25f;

    /// <summary>How far a push may move a unit in one step.</summary>
    private const float MostPush = 0.05f;

    private Vector2[] _pushes = new Vector2[64];

    public void KeepApart(ReadOnlySpan<FightUnit> units)
    {
        if (_pushes.Length < units.Length)
            _pushes = new Vector2[units.Length * 2];
        var push = _pushes.AsSpan(0, units.Length);
        push.Clear();
        for (int i = 0; i < units.Length; i++)
        {
            var unit = units[i];
            if (!NeedsRoom(unit))
                continue;
            var here = unit.Ground;
            for (int j = i + 1; j < units.Length; j++)
            {
                var other = units[j];
                var apart = here - other.Ground;
                float squared = apart.LengthSquared();
                if (squared >= Room * Room || other.Stats.Flies != unit.Stats.Flies || !NeedsRoom(other))
                    continue;
                float distance = MathF.Sqrt(squared);
                // Units of one card appear on one spot; their ids tell them where to go.
                var away = distance > 1e-3f ? apart / distance : Direction(unit.SpawnId);
                var strength = away * ((Room - distance) * Softness);
                push[i] += strength;
                push[j] -= strength;
            }
        }
        for (int i = 0; i < units.Length; i++)
        {
            if (push[i] != Vector2.Zero)
                Yield(units[i], push[i]);
        }
    }

    private static bool NeedsRoom(FightUnit unit) =>
        unit.IsReady && unit.IsAlive && !unit.Stats.IsKamikaze && !unit.Squeezes;

    private static void Yield(FightUnit unit, Vector2 push)
    {
        if (unit.Stats.MoveSpeed <= 0 || unit.IsRooted)
            return;
        if (unit.IsAttacking)
        {
            // Fighters make room sideways, so that they keep their target in reach.
            var side = new Vector2(-unit.Facing.Y, unit.Facing.X);
            push = side * Vector2.Dot(push, side);
        }
        else if (unit.IsWalking)
        {
            float against = Vector2.Dot(push, unit.Heading);
            if (against < 0)
            {
                // Whoever stands right ahead is passed on the side to which the unit leans already.
                var side = new Vector2(-unit.Heading.Y, unit.Heading.X);
                float leaning = Vector2.Dot(push, side);
                float turn = MathF.Abs(leaning) > 1e-4f ? MathF.Sign(leaning) : unit.SpawnId % 2 == 0 ? 1 : -1;
                push += side * (turn * -against) - unit.Heading * (against * 0.5f);
            }
        }
        float length = push.Length();
        if (length > MostPush)
            push *= MostPush / length;
        unit.Place(unit.Ground + push);
    }

    /// <summary>Steps of the golden angle never point the same way twice.</summary>
    private static Vector2 Direction(int spawnId) => Compass.Direction(spawnId * 2.3999632f);
}
