namespace Velmor.Engine.Sound.Synthesis;

/// <summary>Reverberation: eight delays that feed each other, duller with each round.</summary>
internal sealed class Room
{
    private static readonly int[] s_lengths = [1423, 1637, 1871, 2053, 2311, 2647, 2939, 3251];

    private readonly float[][] _lines = [.. s_lengths.Select(length => new float[length])];
    private readonly int[] _at = new int[8];
    private readonly float[] _dull = new float[8];
    private readonly float[] _gains;
    private readonly float _damping;

    public Room(double seconds, double damping = 0.35)
    {
        _gains = [.. s_lengths.Select(length => (float)Math.Pow(10, -3.0 * length / (seconds * Clip.Rate)))];
        _damping = (float)damping;
    }

    /// <summary>Adds the room's answer to the dry sound.</summary>
    public void Apply(Canvas canvas)
    {
        Span<float> x = stackalloc float[8];
        for (var i = 0; i < canvas.Frames; i++)
        {
            float left = 0, right = 0, sum = 0;
            for (var n = 0; n < 8; n++)
            {
                var heard = _lines[n][_at[n]];
                _dull[n] += (heard - _dull[n]) * (1 - _damping);
                x[n] = _dull[n] * _gains[n];
                sum += x[n];
                if (n % 2 == 0)
                    left += n % 4 == 0 ? heard : -heard;
                else
                    right += n % 4 == 1 ? heard : -heard;
            }
            sum *= 0.25f;
            for (var n = 0; n < 8; n++)
            {
                _lines[n][_at[n]] = x[n] - sum + (n % 2 == 0 ? canvas.RoomLeft[i] : canvas.RoomRight[i]) * 0.5f;
                if (++_at[n] == s_lengths[n])
                    _at[n] = 0;
            }
            canvas.Left[i] += left * 0.5f;
            canvas.Right[i] += right * 0.5f;
        }
    }
}
