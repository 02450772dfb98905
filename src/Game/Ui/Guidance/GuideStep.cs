namespace Velmor.Ui;

/// <summary>One thing that the player is led to do.</summary>
public sealed class GuideStep
{
    /// <summary>What to press; nothing where the guide only waits.</summary>
    public GuideTarget? Target { get; init; }

    /// <summary>
    /// What the step is for. One that is there already is passed over, and a press alone does not end the step. Without
    /// it, the press does.
    /// </summary>
    public Func<bool>? Until { get; init; }

    /// <summary>Why the press would be refused at the moment: the player is told, and led no further.</summary>
    public Refusal? Refusal { get; init; }

    /// <summary>Only leads up to the way, like a few words about it.</summary>
    public bool IsPrelude { get; init; }

    /// <summary>Seconds until a hand points at the target.</summary>
    public double FingerAfter { get; init; }
}
