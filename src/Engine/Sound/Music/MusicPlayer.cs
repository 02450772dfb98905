using Velmor.Engine.Scenes;

namespace Velmor.Engine.Sound.Music;

/// <summary>
/// Plays one piece at a time without end: while a passage is heard, the next is rendered and put exactly behind it.
/// A piece that comes back goes on where it was.
/// </summary>
internal sealed class MusicPlayer(ISound device, SoundLibrary library)
{
    /// <summary>After that much music the ear wants a rest, in which only the place itself is heard.</summary>
    private const double LongestPlay = 600;
    private const double Pause = 60;

    /// <summary>The next piece waits until the last one has all but faded: two tunes at once are a noise.</summary>
    private const double Fade = 1.2, FadeHeard = 0.9;

    private readonly List<int> _voices = [];
    private readonly Dictionary<string, Piece> _pieces = new(StringComparer.OrdinalIgnoreCase);
    private Piece? _piece;
    private double _nextStart;
    private double _free;
    private double _played;

    public string? Playing { get; private set; }

    public void Play(string? name)
    {
        if (string.Equals(name, Playing, StringComparison.OrdinalIgnoreCase))
            return;
        if (_voices.Exists(device.IsPlaying))
            _free = device.Time + FadeHeard;
        foreach (var voice in _voices)
            device.Stop(voice, (float)Fade);
        _voices.Clear();
        _piece?.Leave(device.Time);
        _piece = null;
        Playing = name;
        _nextStart = Math.Max(device.Time, _free);
        if (name is null || _pieces.TryGetValue(name, out _piece))
            return;
        if (library.FindScore(name) is { } score)
            _piece = _pieces[name] = new Piece(new Performance(score, library.Instruments, Random.Shared.Next()));
        else
            Log.Warning($"There is no music named {name}");
    }

    public void Update()
    {
        // Music that nobody hears costs nothing.
        if (_piece is null || !device.Audible || device.IsMuted(SoundBus.Music) || GameLoop.IsPaused)
            return;
        var upcoming = _piece.Upcoming;
        if (!upcoming.IsCompleted || device.Time < _nextStart - 1)
            return;
        if (upcoming.IsFaulted)
        {
            Log.Error(upcoming.Exception!.InnerException!, $"music {Playing}");
            _piece = null;
            return;
        }
        var passage = upcoming.Result;
        var start = Math.Max(_nextStart, device.Time + 0.05);
        _voices.RemoveAll(voice => !device.IsPlaying(voice));
        _voices.Add(device.Play(passage.Clip, SoundBus.Music, at: start));
        _piece.Began(start);
        _nextStart = start + passage.Seconds;
        _played += passage.Seconds;
        if (passage.MayPause && _played >= LongestPlay)
        {
            _nextStart += Pause;
            _played = 0;
        }
    }

    /// <summary>A piece and how far it has got. What was hardly heard comes again: a tune cannot be entered in its middle.</summary>
    private sealed class Piece(Performance performance)
    {
        private Task<Passage>? _playing;
        private Task<Passage>? _next;
        private double _halfway;
        private bool _again;

        public Task<Passage> Upcoming => _again ? _playing! : _next ??= Task.Run(performance.Next);

        public void Began(double at)
        {
            if (!_again)
                (_playing, _next) = (_next, Task.Run(performance.Next));
            _again = false;
            _halfway = at + _playing!.Result.Seconds / 2;
        }

        public void Leave(double now) => _again |= _playing is not null && now < _halfway;
    }
}
