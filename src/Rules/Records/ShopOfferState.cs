using Velmor.Rules.Definitions;

namespace Velmor.Rules.Records;

/// <summary>An offer as it stands for one player.</summary>
public sealed class ShopOfferState
{
    public ShopOffer offer { get; set; } = new();

    /// <summary>A pack that the player has had already.</summary>
    public bool sold { get; set; }

    /// <summary>In epoch seconds; a film can be watched from then on.</summary>
    public int ready { get; set; }
}
