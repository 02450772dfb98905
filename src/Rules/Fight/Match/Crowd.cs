using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>Keeps room between units. Nobody is ever blocked for good: pushes are soft, and each unit yields in its own way.</summary>
/// <param name="room">How far apart units want to be.</param>
internal sealed class Crowd(float room)
{
    private const float Softness = 0.25f;

    /// <summary>Steps of the golden angle never point the same way twice.</summary>
    private const float GoldenAngle = 2.3999632f;

    private CrowdPlace[] _places = new CrowdPlace[64];
    private Vector2[] _pushes = new Vector2[64];

    /// <param name="most">How far a push may move a unit in one step.</param>
    public static Vector2 Soften(Vector2 push, float most)
    {
        float length = push.Length();
        return length > most ? push * (most / length) : push;
    }

    public void KeepApart<T>(ReadOnlySpan<T> units) where T : ICrowded
    {
        if (_pushes.Length < units.Length)
            (_places, _pushes) = (new CrowdPlace[units.Length * 2], new Vector2[units.Length * 2]);
        for (int i = 0; i < units.Length; i++)
            _places[i] = units[i].CrowdPlace;
        FindPushes(_places.AsSpan(0, units.Length), _pushes.AsSpan(0, units.Length));
        for (int i = 0; i < units.Length; i++)
        {
            if (_pushes[i] != Vector2.Zero)
                units[i].GiveWay(_pushes[i]);
        }
    }

    private void FindPushes(ReadOnlySpan<CrowdPlace> places, Span<Vector2> push)
    {
        push.Clear();
        for (int i = 0; i < places.Length; i++)
        {
            ref readonly var unit = ref places[i];
            if (!unit.NeedsRoom)
                continue;
            for (int j = i + 1; j < places.Length; j++)
            {
                ref readonly var other = ref places[j];
                var apart = unit.Ground - other.Ground;
                float squared = apart.LengthSquared();
                if (squared >= room * room || other.Flies != unit.Flies || !other.NeedsRoom)
                    continue;
                float distance = MathF.Sqrt(squared);
                var away = distance > 1e-3f ? apart / distance : Compass.Direction(unit.Number * GoldenAngle);
                var strength = away * ((room - distance) * Softness);
                push[i] += strength;
                push[j] -= strength;
            }
        }
    }
}
