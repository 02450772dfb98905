namespace Velmor.Engine.Sound.Synthesis;

/// <summary>
/// A sound as it is written down: notes of instruments, each "start instrument pitch length [loudness]",
/// for example "0.05 kalimba C6 0.2 0.8". Times in seconds; "C5+E5" is a chord, "C5>C6" a glide.
/// </summary>
public sealed record SoundRecipe
{
    public required string[] Notes { get; init; }

    /// <summary>Decibels above or below the loudness that all sounds share.</summary>
    public double Loudness { get; init; }

    /// <summary>So many slightly different takes; a sound that is heard often needs them.</summary>
    public int Takes { get; init; } = 1;

    /// <summary>How far the takes differ in pitch, in semitones.</summary>
    public double Vary { get; init; } = 0.05;

    /// <summary>Share that goes through the room, and how long the room rings.</summary>
    public double Room { get; init; }

    public double RoomSeconds { get; init; } = 1.2;

    /// <summary>When set, the sound is a loop of exactly that length: what rings beyond the end sounds at the start.</summary>
    public double? LoopSeconds { get; init; }
}
