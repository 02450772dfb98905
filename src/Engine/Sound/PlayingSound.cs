namespace Velmor.Engine.Sound;

/// <summary>One sound that was started by name; harmless to use after it has ended.</summary>
public sealed class PlayingSound
{
    private readonly ISound _device;
    private readonly bool _loop;
    private readonly double _asked;
    private Task<Clip>? _waiting;
    private int _voice;

    internal PlayingSound(string name, ISound device, Task<Clip>? clip, float gain, float pitch, bool loop)
    {
        Name = name;
        _device = device;
        _waiting = clip;
        _loop = loop;
        _asked = device.Time;
        Gain = gain;
        Pitch = pitch;
        Continue();
    }

    public string Name { get; }

    public bool IsPlaying => _waiting is not null || _device.IsPlaying(_voice);

    public float Gain
    {
        get;
        set
        {
            field = value;
            _device.SetGain(_voice, value);
        }
    }

    public float Pitch
    {
        get;
        set
        {
            field = value;
            _device.SetPitch(_voice, value);
        }
    }

    internal bool IsWaiting => _waiting is not null;

    public void Stop(float fadeSeconds = 0.01f)
    {
        _waiting = null;
        _device.Stop(_voice, fadeSeconds);
    }

    /// <summary>Starts as soon as the clip is rendered; a click that would come much too late is left out.</summary>
    internal void Continue()
    {
        if (_waiting is not { IsCompleted: true } done)
            return;
        _waiting = null;
        if (done.IsFaulted)
            Log.Error(done.Exception!.InnerException!, $"sound {Name}");
        else if (_loop)
            Swell(done.Result);
        else if (_device.Time - _asked < 0.4)
            _voice = _device.Play(done.Result, SoundBus.Effects, Gain, Pitch);
    }

    /// <summary>What goes on without end was there before one came near.</summary>
    private void Swell(Clip clip)
    {
        _voice = _device.Play(clip, SoundBus.Effects, 0, Pitch, loop: true);
        _device.SetGain(_voice, Gain, 1.5f);
    }
}
