using System.Diagnostics;
using Microsoft.Extensions.Time.Testing;
using Velmor.Engine;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using HttpClient = Zurazar.HttpClient;

namespace Velmor.Benchmarks.Play;

/// <summary>
/// The one clock of a game and its own server: it stands still until somebody lets time pass, and waits for the server.
/// Beside a server that others share, it is theirs and goes by itself.
/// </summary>
internal sealed class TurnedTime
{
    private const double FrameSeconds = 1 / 60.0;

    /// <summary>So much is seen frame by frame; in the middle of a longer wait nobody looks closely.</summary>
    private const double SeenSeconds = 20, ShortestUnseen = 0.1, LongestUnseen = 1, UnseenFrames = 10_000;

    /// <summary>Longer than any answer of a server on this machine takes, however busy it is.</summary>
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(10);

    private readonly FakeTimeProvider? _clock;
    private bool _isHeldUp;

    /// <param name="isShared">The server belongs to others as well.</param>
    public TurnedTime(bool isShared)
    {
        if (!isShared)
            Time.Clock = _clock = new FakeTimeProvider(DateTimeOffset.UtcNow);
    }

    public bool IsReal => _clock is null;

    /// <summary>What was stored earlier may already know a later hour.</summary>
    public void Reach(DateTimeOffset hour)
    {
        if (_clock?.GetUtcNow() < hour)
            _clock.SetUtcNow(hour);
    }

    /// <summary>From now on the clock goes on with each frame.</summary>
    public void Begin()
    {
        if (_clock is not null)
            GameLoop.FrameStarting += () => _clock.Advance(TimeSpan.FromSeconds(Time.UnscaledDelta));
    }

    public void Pass(App app, double seconds)
    {
        if (IsReal)
        {
            var watch = Stopwatch.StartNew();
            for (double last = 0, now = 0; last < seconds; last = now)
            {
                Thread.Sleep(TimeSpan.FromSeconds(FrameSeconds));
                now = watch.Elapsed.TotalSeconds;
                // Told to pass time, the program would go on without it until a scene is ready, and ask others for everything at once.
                if (Screen.IsAsked)
                    app.Pass(now - last, now - last);
                else
                    GameLoop.Step(now - last);
            }
            return;
        }
        _isHeldUp = false;
        double unseen = Math.Clamp(seconds / UnseenFrames, ShortestUnseen, LongestUnseen);
        for (double passed = 0, frame; passed < seconds; passed += frame)
        {
            frame = passed > SeenSeconds && seconds - passed > SeenSeconds ? unseen : FrameSeconds;
            app.Pass(frame, frame);
            AwaitOthers();
        }
    }

    /// <summary>What other threads and the server do takes none of the game's time.</summary>
    private void AwaitOthers()
    {
        long start = Stopwatch.GetTimestamp();
        while (SceneManager.IsPreparing || HttpClient.CallsCounter > 0)
        {
            // Some calls wait for the clock themselves.
            _isHeldUp |= Stopwatch.GetElapsedTime(start) > s_patience;
            if (_isHeldUp)
                return;
            GameLoop.Step(0);
            Thread.Sleep(1);
        }
        _isHeldUp = false;
    }
}
