namespace Velmor.Engine.Sound;

/// <summary>A gain that moves in a straight line: a sudden change would be heard as a click.</summary>
internal sealed class Ramp(float start)
{
    private float value = start;
    private float target = start;
    private int left;

    public bool AtZero => left == 0 && value <= 0;

    public void To(float gain, float seconds)
    {
        target = Math.Max(0, float.IsFinite(gain) ? gain : 0);
        left = Math.Max(1, (int)(seconds * Clip.Rate));
    }

    public float At(int frames) => frames >= left ? target : value + (target - value) * frames / left;

    public void Advance(int frames)
    {
        value = At(frames);
        left = Math.Max(0, left - frames);
    }
}
