namespace Velmor.Market;

internal interface IMarketPage
{
    /// <summary>Shows the market as it is now.</summary>
    void Refresh();
}
