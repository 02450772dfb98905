namespace Velmor.Engine.Sound.Music;

/// <summary>Plays one piece at a time without end: while a passage is heard, the next is rendered and put exactly behind it.</summary>
internal sealed class MusicPlayer(ISound device, SoundLibrary library)
{
    private readonly List<int> _voices = [];
    private Performance? _performance;
    private Task<Passage>? _upcoming;
    private double _nextStart;

    public string? Playing { get; private set; }

    public void Play(string? name)
    {
        if (string.Equals(name, Playing, StringComparison.OrdinalIgnoreCase))
            return;
        foreach (var voice in _voices)
            device.Stop(voice, 1.5f);
        _voices.Clear();
        Playing = name;
        _upcoming = null;
        _performance = null;
        if (name is null)
            return;
        if (library.FindScore(name) is { } score)
            _performance = new Performance(score, library.Instruments, Random.Shared.Next());
        else
            Log.Warning($"There is no music named {name}");
        _nextStart = device.Time;
    }

    public void Update()
    {
        // Music that nobody hears costs nothing.
        if (_performance is null || !device.Audible || device.IsMuted(SoundBus.Music) || device.GetVolume(SoundBus.Music) <= 0)
            return;
        _upcoming ??= Task.Run(_performance.Next);
        if (!_upcoming.IsCompleted || device.Time < _nextStart - 1)
            return;
        if (_upcoming.IsFaulted)
        {
            Log.Error(_upcoming.Exception!.InnerException!, $"music {Playing}");
            _performance = null;
            return;
        }
        var passage = _upcoming.Result;
        var start = Math.Max(_nextStart, device.Time + 0.05);
        _voices.RemoveAll(voice => !device.IsPlaying(voice));
        _voices.Add(device.Play(passage.Clip, SoundBus.Music, at: start));
        _nextStart = start + passage.Seconds;
        _upcoming = Task.Run(_performance.Next);
    }
}
