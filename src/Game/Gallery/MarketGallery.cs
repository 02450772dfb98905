using Velmor.Engine;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Gallery;

/// <summary>The windows of the market and of the glass cabinet, on the village of <see cref="VillageGallery"/>.</summary>
internal static class MarketGallery
{
    public static readonly (string Name, Func<CameraClickOnObject, Task> Open)[] Windows =
    [
        ("Market", static _ => OpenMarket()),
        ("Market Stall", static async _ => (await OpenMarket()).Selected = 1),
        ("Market Door", static async _ => (await OpenMarket()).Selected = 2),
        ("Market Black", static async _ =>
        {
            await HttpClient.InsertRewards([new(11016, 60_000), new(6101, 40), new(6102, 12), new(6005, 5)]);
            (await OpenMarket()).Selected = 2;
        }),
        ("Market Sold", static async _ =>
        {
            await PretendToHaveSold();
            UIController.uic!.Show(static () => new SoldPanel());
        }),
        ("Market Sign", static _ => PretendToHaveSold()),
        ("Finds", static _ => OpenCabinet(page: 0)),
        ("Statues", static _ => OpenCabinet(page: 1)),
    ];

    /// <summary>With a ship, some goods to sell and others on offer.</summary>
    private static async Task<Tabs> OpenMarket()
    {
        await HttpClient.InsertRewards([new(3002, 50), new(3001, 4000), new(211, 30), new(221, 24), new(243, 6), new(212, 9)]);
        if (ShipHandler.Own is null)
            await ShipHandler.CreateShip();
        await MarketNew.Refresh();
        // The stall of a window that was shown before is still there.
        foreach (var (good, amount, price) in MarketNew.Stall is { listings: 0 } ? new[] { (211, 12, 30), (101, 1, 4), (243, 3, 200) } : [])
            await MarketNew.Sell(good, amount, price);
        return UIController.uic!.Show<MarketPanel>().SelfAndDescendants().OfType<Tabs>().First();
    }

    private static async Task PretendToHaveSold()
    {
        await HttpClient.InsertReward(3002, 50);
        if (ShipHandler.Own is null)
            await ShipHandler.CreateShip();
        StoredSettings.Set(Vars.PlayerListingsOld, GameJson.Write(new UserShopListingsResponse
        {
            user_id = PlayerData.PlayerID,
            items =
            [
                new() { id = 901, item = new() { id = 211, amount = 12, price = 30 } },
                new() { id = 902, item = new() { id = 243, amount = 3, price = 200 } },
            ],
        }));
        await MarketNew.ReadStall();
        MarketNew.Stall!.gold = 960;
        SoldGoods.Compare(MarketNew.Stall);
    }

    private static async Task OpenCabinet(int page)
    {
        await HttpClient.InsertRewards([new(401, 3), new(403, 1), new(405, 2), new(409, 1), new(412, 1), new(3011, 160)]);
        await HttpClient.BuyToken(TokenIds.TokenStatue1, 1);
        await BuildingsController.bcc!.Synchronise("gallery");
        UIController.uic!.Show<CabinetPanel>().SelfAndDescendants().OfType<Tabs>().First().Selected = page;
    }
}
