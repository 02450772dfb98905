using Velmor.Engine.Scenes;

namespace Velmor.LaneFight;

/// <summary>
/// Tells how far a lane fight goes on with each frame. The game goes on by no more than a moment, however long a frame took.
/// Another player's machine does not wait for that, so what two share follows the clock.
/// </summary>
/// <param name="isShared">Somebody else takes part, on a machine of his own.</param>
internal sealed class LaneClock(bool isShared)
{
    /// <summary>A game that stood still for longer may have been given up for lost on the other side, which soon shows here.</summary>
    private static readonly TimeSpan s_longestPause = TimeSpan.FromSeconds(4), s_aftermath = TimeSpan.FromSeconds(30);

    private long _lastFrame, _returned;

    /// <summary>The game has stood still, and what came of that may show only now.</summary>
    public bool WasAway => _returned != 0 && Time.Clock.GetElapsedTime(_returned) < s_aftermath;

    /// <summary>Asked once a frame.</summary>
    /// <returns>Seconds since the last one.</returns>
    public float Next()
    {
        long now = Time.Clock.GetTimestamp();
        var passed = _lastFrame == 0 ? TimeSpan.Zero : Time.Clock.GetElapsedTime(_lastFrame, now);
        _lastFrame = now;
        if (passed > s_longestPause)
            _returned = now;
        return isShared ? (float)passed.TotalSeconds : Time.Delta;
    }
}
