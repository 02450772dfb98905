using Velmor.Model;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Ui;

/// <summary>The ways into shop and market.</summary>
public partial class UIController
{
    /// <summary>Opens a page of the shop; without one, for somebody who lacks rubies, the one that showed last.</summary>
    public Action<ShopPage?>? OpenShop { get; set; }

    /// <summary>Opens the market of all players; nothing while there is none. Its goods come and go by the player's own ship.</summary>
    public Action? OpenMarket { get; set; }

    /// <summary>Offers the starter pack by itself.</summary>
    public Action? OfferStarterPack { get; set; }

    /// <summary>For whoever lacks rubies.</summary>
    public void OpenRubiesPanel() => OpenShopAt(null);

    public void RubyPanelOn() => OpenShopAt(ShopPage.Packages);

    public void OpenFreeRuby() => OpenShopAt(ShopPage.FreeRubies);

    /// <summary>Offers the starter pack to who has not bought it yet.</summary>
    public void Checkpack()
    {
        if (PlayerData.GetValueForID(TokenIds.TokenStarterPack) <= 0)
            OfferStarterPack?.Invoke();
    }

    private void OpenShopAt(ShopPage? page)
    {
        UnifiedAnalyticsHelper.TrySendEvent("Enter Ruby Shop");
        OpenShop?.Invoke(page);
    }
}
