using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>Opens the shop for whoever asks for it, and offers the starter pack after the quests that make it useful.</summary>
public sealed class IslandShop(UIController hub) : Component
{
    private const double RewardSeconds = 2;

    private static readonly int[] s_offerAfter = [10019, 10047, QuestIds.Harbour, 10215];

    /// <summary>Shows again for whoever lacks rubies; at first, the ways to get some.</summary>
    private ShopPage _page = ShopPage.FreeRubies;

    /// <summary>Adds the shop to a scene with a home screen.</summary>
    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island) =>
        scene.Add(new Node("Shop") { Components = { new IslandShop(hub) } });

    protected override void OnCreated()
    {
        hub.OpenShop = page => Open(page).LogFailure();
        hub.OfferStarterPack = () => OfferStarterPack().LogFailure();
    }

    protected override void OnShown()
    {
        IslandGuide.RubyShop = hub.OpenRubiesPanel;
        QuestControllerNew.Finished += OfferAfter;
    }

    protected override void OnHidden()
    {
        IslandGuide.RubyShop = null;
        QuestControllerNew.Finished -= OfferAfter;
    }

    private void OfferAfter(LiveQuest quest)
    {
        string key = $"starter_pack_{quest.Id}";
        if (!s_offerAfter.Contains(quest.Id) || StoredSettings.GetInt(key) > 0)
            return;
        StoredSettings.Set(key, 1);
        hub.Checkpack();
    }

    private async Task Open(ShopPage? page)
    {
        if (hub.WindowOf<ShopPanel>() is null && await ReadOffers() is { } offers && hub.Exists())
            hub.Show(() => new ShopPanel(offers) { PageChosen = chosen => _page = chosen });
        if (hub.Exists() && hub.WindowOf<ShopPanel>() is { } shop)
        {
            shop.Page = _page = page ?? _page;
            if (page is null)
                shop.TellLack();
        }
    }

    private async Task OfferStarterPack()
    {
        if (await ReadOffers() is { } offers && this.Exists()
            && offers.FirstOrDefault(static state => state.offer.id == TokenIds.TokenStarterPack) is { sold: false } pack)
            Run(ShowStarterPack(pack));
    }

    private IEnumerator ShowStarterPack(ShopOfferState pack)
    {
        // What the quest brought flies to its place first.
        yield return Wait.RealSeconds(RewardSeconds);
        // Nor does it interrupt whoever explains something or leads the player.
        yield return Wait.Until(() => hub is { panelIsOnScreen: false, IsSpeaking: false } && Guide.Current is not { IsGuiding: true });
        // The player may have been in the shop meanwhile.
        if (PlayerData.GetValueForID(TokenIds.TokenStarterPack) > 0)
            yield break;
        Log.Info("~~Opening Starter Pack~~");
        hub.Show(() => new StarterPackPanel(pack));
    }

    /// <summary>Nothing when the shop is closed for now, which the player is told.</summary>
    private static async Task<ShopOfferState[]?> ReadOffers()
    {
        string? answer = await HttpClient.ShopOffers();
        if (!answer.IsRefusal())
            return GameJson.Read<ShopOfferState[]>(answer);
        Refusal.Raise(Refusal.Server);
        return null;
    }
}
