using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;
using static Velmor.Gallery.VillageGallery;

namespace Velmor.Gallery;

/// <summary>Merchants before the island, and the player's own ship.</summary>
internal static class HarbourGallery
{
    public static IEnumerable<(string Name, Func<CameraClickOnObject, Task> Open)> Windows =>
    [
        ("Samuel", _ => Open(() => Visit(new TradeShipTwo(TraderType.food)))),
        ("Karlos", _ => Open(() =>
        {
            Invite(TraderType.army);
            Visit(new TradeShipTwo(TraderType.army));
        })),
        ("Mike", async _ =>
        {
            var mike = new TraderMike();
            await mike.Ask();
            mike.Visit!.departure_time = GameTime.GetEpochSeconds() + 5400;
            Visit(mike);
        }),
        ("Harbour", async _ =>
        {
            Invite(TraderType.food, TraderType.army);
            if (ShipHandler.Own is null)
                await ShipHandler.CreateShip();
            await ShipHandler.LoadShip(221, 12);
            GameEntityStorage.Instance.AddUnknowItem(QuestIds.Harbour, QuestRecords.CollectedAmount);
            foreach (var berth in SceneManager.Current!.Root.GetAllInChildren<Berth>())
                berth.Show(isHere: true);
            CameraMover.CM!.ZoomTo(30, default, atOnce: true);
            CameraMover.CM.GoToDestination(new(0, 0, 13));
        }),
        ("Buy ship", _ => Open(OpenHarbour)),
        ("Ship", async _ =>
        {
            if (ShipHandler.Own is null)
                await ShipHandler.CreateShip();
            await ShipHandler.LoadShip(221, 8);
            await ShipHandler.LoadShip(6101, 4);
            OpenHarbour();
            Modals.Top!.SelfAndDescendants().OfType<ItemTile>().First(static tile => tile.Name == "Ware 221").Click();
        }),
        ("Ship at sea", async _ =>
        {
            if (ShipHandler.Own is null)
                await ShipHandler.CreateShip();
            await ShipHandler.SendShip();
            OpenHarbour();
        }),
    ];

    private static void Visit(Merchant merchant) => UIController.uic!.Show(() => merchant.CreatePanel(UIController.uic));

    /// <summary>Has merchants be here, whatever the server's clock says.</summary>
    private static void Invite(params ReadOnlySpan<TraderType> merchants)
    {
        var ships = new List<BulkTradeShip>();
        foreach (var type in merchants)
        {
            ships.Add(new()
            {
                type = type,
                docked = true,
                time = GameTime.GetEpochSeconds() + 1800,
                requests = [.. Enumerable.Range(19, 6).Select(id => new NpcTraderT
                {
                    id = id,
                    type = type,
                    request = [new() { id = 201, amount = 12 }, new() { id = 6101, amount = id - 8 }],
                    reward =
                    [
                        new() { id = 211, amount = 3 }, new() { id = 3003, amount = 25 },
                        new() { id = 243, amount = 4 }, new() { id = 3001, amount = 1149 },
                    ],
                })],
            });
        }
        // Each record of the server would send them away again.
        PlayerData.Applied += _ => Show();
        Show();

        void Show() => LoadBulkUserDataNew.bulkData!.trade_ships = [.. ships];
    }

    /// <summary>It opens late in the game.</summary>
    private static void OpenHarbour()
    {
        GameEntityStorage.Instance.AddUnknowItem(QuestIds.Harbour, QuestRecords.CollectedAmount);
        SceneManager.FindComponent<OwnBerth>()!.Press();
    }
}
