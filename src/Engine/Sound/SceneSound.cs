using Velmor.Engine.Scenes;

namespace Velmor.Engine.Sound;

/// <summary>A place that makes a sound by itself, while its node shows.</summary>
public sealed class SceneSound : Component
{
    private double _left;

    /// <summary>One of them is drawn each time.</summary>
    public required string[] Names { get; init; }

    /// <summary>Seconds until it is heard first.</summary>
    public double After { get; init; }

    /// <summary>Seconds until it comes again; 0: it does not.</summary>
    public double Every { get; init; }

    /// <summary>By which share of that time it may come sooner or later: nothing alive keeps to the second.</summary>
    public double Spread { get; init; }

    public float Gain { get; init; } = 1;

    protected internal override void OnShown() => _left = After;

    protected internal override void OnFrame()
    {
        _left -= Time.Delta;
        if (_left > 0)
            return;
        _left += Every > 0 ? Every * (1 + Spread * (2 * Random.Shared.NextDouble() - 1)) : double.PositiveInfinity;
        GameAudio.Play(Names[Random.Shared.Next(Names.Length)], Gain);
    }
}
