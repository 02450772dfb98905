namespace Velmor.Engine.Sound.Music;

/// <summary>A piece of music as it is written down: players, and sections that follow each other without end.</summary>
public sealed record Score
{
    public double Tempo { get; init; } = 100;

    public int Beats { get; init; } = 4;

    /// <summary>Delays every second eighth by that share of it.</summary>
    public double Swing { get; init; }

    /// <summary>Decibels.</summary>
    public double Gain { get; init; }

    public double RoomSeconds { get; init; } = 1.8;

    public required Dictionary<string, Player> Players { get; init; }

    /// <summary>What the players do in every section that says nothing else; see <see cref="Section.Parts"/>.</summary>
    public Dictionary<string, string[]> Accompaniment { get; init; } = [];

    /// <summary>The first one begins.</summary>
    public required Dictionary<string, Section> Sections { get; init; }
}

public enum Plays
{
    Tune,
    Chords,
    Rhythm,
}

public sealed record Player
{
    public Plays Plays { get; init; }

    /// <summary>One of them is chosen for each section.</summary>
    public required string[] Instruments { get; init; }

    public double Volume { get; init; } = 1;

    public double Pan { get; init; }

    public double Reverb { get; init; } = 0.2;

    /// <summary>Loudness of the echoes, which follow three eighths apart.</summary>
    public double Echo { get; init; }

    /// <summary>The lowest note that chords are built from; for a rhythm the one note that is played.</summary>
    public string Low { get; init; } = "C4";

    /// <summary>Seconds between the notes of a chord, as a hand runs over the strings.</summary>
    public double Strum { get; init; }

    /// <summary>How often the player takes part in a section that has something for him.</summary>
    public double Chance { get; init; } = 1;
}

public sealed record Section
{
    /// <summary>Bars separated by "|", each with one or more chords of equal length: "G | Em C | D7/F#".</summary>
    public required string Chords { get; init; }

    /// <summary>
    /// For each player one version or several to choose from. A tune is written in notes with their length in
    /// eighths ("G4:3 A4 -:2 | ..."), everything else as a pattern that fills a bar and is repeated:
    /// digits are the chord's notes from below, r t q o its root, third, fifth and octave, x the whole of it
    /// (X louder), - holds, . is silent. No version at all lets the player rest.
    /// </summary>
    public Dictionary<string, string[]> Parts { get; init; } = [];

    /// <summary>Here the piece may fall silent for a while, once there has been music for long.</summary>
    public bool MayPause { get; init; }

    /// <summary>Sections that may come next; a name that stands twice comes more often.</summary>
    public required string[] Next { get; init; }
}
