/*
 * Collects notes by adding them into shared buffers, so overlapping notes sum. Add pans each one
 * and sends a second copy, scaled by its reverb, to the room channels.
 */
namespace Velmor.Engine.Sound.Synthesis;

/// <summary>Where notes are written: two dry channels and two that go through the room.</summary>
public sealed class Canvas(int frames)
{
    public int Frames => frames;

    public float[] Left { get; } = new float[frames];

    public float[] Right { get; } = new float[frames];

    public float[] RoomLeft { get; } = new float[frames];

    public float[] RoomRight { get; } = new float[frames];

    internal void Add(ReadOnlySpan<float> sound, int at, double gain, double pan, double reverb)
    {
        // Pan keeps the power constant: 0 gives both sides a factor of 1, -1 gives the left 1.41
        // and the right 0.
        var angle = (Math.Clamp(pan, -1, 1) + 1) * Math.PI / 4;
        var left = (float)(gain * Math.Cos(angle) * Math.Sqrt(2));
        var right = (float)(gain * Math.Sin(angle) * Math.Sqrt(2));
        var room = (float)reverb;
        var count = Math.Min(sound.Length, frames - at);
        // Samples before frame 0 or past the end are dropped.
        for (var i = Math.Max(0, -at); i < count; i++)
        {
            Left[at + i] += sound[i] * left;
            Right[at + i] += sound[i] * right;
            RoomLeft[at + i] += sound[i] * left * room;
            RoomRight[at + i] += sound[i] * right * room;
        }
    }
}
