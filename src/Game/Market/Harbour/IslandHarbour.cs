using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Quests;
using Velmor.Rules.Definitions;
using Velmor.Ui;

namespace Velmor.Market;

/// <summary>The ships in the harbour: the player's own, and those of the merchants.</summary>
public static class IslandHarbour
{
    private static readonly Vector2 s_samuel = new(-2.2f, 15.3f), s_own = new(2.6f, 15.5f), s_mike = new(7.3f, 15), s_karlos = new(-7.1f, 15.4f);

    // Models are kept: whoever comes home finds the same ships.
    private static readonly Lazy<Prefab> s_samuelShip = new(() => Prefab.From(static m => m.SamuelShip())),
        s_ownShip = new(() => Prefab.From(static m => m.OwnShip())),
        s_mikeShip = new(() => Prefab.From(static m => m.MikeShip())),
        s_karlosShip = new(() => Prefab.From(static m => m.KarlosShip()));

    /// <summary>Adds them to a scene with a home screen.</summary>
    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island)
    {
        var signs = new Overlay();
        scene.Add(new UiRoot(IslandSigns.LayerOrder - 1) { Name = "Harbour signs", Children = { signs } });

        Moor(GuideNames.Samuel, s_samuel, s_samuelShip.Value, new TradeShipTwo(TraderType.food));
        Moor(GuideNames.Karlos, s_karlos, s_karlosShip.Value, new TradeShipTwo(TraderType.army));
        Moor(GuideNames.Mike, s_mike, s_mikeShip.Value, new TraderMike());
        var berth = Berth.AddTo(scene, GuideNames.OwnShip, s_own, s_ownShip.Value);
        var own = berth.Node.Add(new OwnBerth(hub, berth, signs));
        island.Entries.Add(GuideNames.Port, _ => own.EnterMarket());
        foreach (string tag in new[] { GuideNames.OwnShip, GuideNames.BuyShipSign })
            island.Entries.Add(tag, _ => own.Press());
        island.Entries.Add(Berth.Buoy, buoy => (buoy.Parent!.Get<MerchantBerth>() is { } merchant ? merchant.Press : (Action)own.Press)());

        void Moor(string tag, Vector2 place, Prefab model, Merchant merchant)
        {
            var berth = Berth.AddTo(scene, tag, place, model);
            var mooring = berth.Node.Add(new MerchantBerth(hub, merchant, berth, signs));
            island.Entries.Add(tag, _ => mooring.Press());
        }
    }
}
