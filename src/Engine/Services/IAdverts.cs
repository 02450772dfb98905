namespace Velmor.Engine.Services;

public sealed record AdvertReward(string Placement, int Amount);

/// <summary>Rewarded adverts: the player watches to the end and gets what the placement promises.</summary>
public interface IAdverts
{
    bool IsAvailable { get; }

    /// <summary>From 0 to 1.</summary>
    float Progress { get; }

    event Action<string>? Opened;

    /// <summary>After the reward, or without one when the player left early.</summary>
    event Action<string>? Closed;

    event Action<AdvertReward>? Rewarded;

    /// <summary>False when nothing can be shown now.</summary>
    bool Show(string placement);

    /// <summary>Leaves early, without a reward.</summary>
    void Abort();
}
