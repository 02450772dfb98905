namespace Velmor.Engine.Sound;

/// <summary>A gain that moves in a straight line: a sudden change would be heard as a click.</summary>
internal sealed class Ramp(float start)
{
    private float _value = start;
    private float _target = start;
    private int _left;

    public bool AtZero => _left == 0 && _value <= 0;

    public void To(float gain, float seconds)
    {
        _target = Math.Max(0, float.IsFinite(gain) ? gain : 0);
        _left = Math.Max(1, (int)(seconds * Clip.Rate));
    }

    public float At(int frames) => frames >= _left ? _target : _value + (_target - _value) * frames / _left;

    public void Advance(int frames)
    {
        _value = At(frames);
        _left = Math.Max(0, _left - frames);
    }
}
