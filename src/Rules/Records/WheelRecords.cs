using Velmor.Rules.Definitions;

namespace Velmor.Rules.Records;

/// <summary>The wheel of fortune as it stands for one player.</summary>
public sealed class WheelState
{
    /// <summary>What each slice may bring: one of its things.</summary>
    public Item[][] slices { get; set; } = [];

    public int spins { get; set; }

    /// <summary>In epoch seconds; whoever comes then finds a free spin.</summary>
    public int next_spin { get; set; }

    /// <summary>Won, but not fetched yet.</summary>
    public Item[] won { get; set; } = [];
}

/// <summary>Where the wheel stops.</summary>
public sealed class WheelDraw
{
    public int slice { get; set; }

    /// <summary>Which of the slice's things it is.</summary>
    public int place { get; set; }

    /// <summary>Spins that are left.</summary>
    public int spins { get; set; }
}
