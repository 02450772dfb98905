namespace Velmor.Engine.Sound.Synthesis;

/// <summary>One note to be played. Pitch counts semitones, 69 is the A of 440 Hz; it glides to <see cref="EndPitch"/>.</summary>
public readonly record struct Note(
    double Start,
    double Length,
    double Pitch,
    double Loudness = 1,
    double? EndPitch = null,
    double Pan = 0,
    double Reverb = 0);
