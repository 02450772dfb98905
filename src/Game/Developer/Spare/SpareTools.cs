using messages;
using Velmor.Analytics;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Market;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Developer;

/// <summary>Windows and ways that no part of the game leads to.</summary>
internal static class SpareTools
{
    private const string Group = "Spare windows";
    private const int Presents = 3, FirstAchievement = 10013;

    public static void Offer()
    {
        DeveloperScreen.Add(Group, "Trader", Trader.OpenWithStock);
        DeveloperScreen.Add(Group, "Market", MarketTrading.Enter);
        DeveloperScreen.Add(Group, "Rewards",
            static () => new RewardsPanel(Presents, [(new(EntityIds.Gold, 250), false), (new(EntityIds.FirstChest, 1), true), (new(6101, 3), true)]).Open());
        DeveloperScreen.Add(Group, "Daily present",
            static () => DeveloperForm.Ask("Daily present", static values => new DailyLogin(values[0]).Open(), ("Day", 3)));
        DeveloperScreen.Add(Group, "Sign-in", SessionSignIn.Run);
        DeveloperScreen.Add(Group, "Link a second platform", SessionSignIn.LinkSecondPlatform);
        DeveloperScreen.Add(Group, "Waiting queue", static () => new WaitingQueue().Open());
        DeveloperScreen.Add(Group, "Long waiting queue", static () => new WaitingQueue(isLong: true).Open());
        DeveloperScreen.Add(Group, "An achievement", AddAchievement);
        DeveloperScreen.Add(Group, "Double gold", DoubleGold);
        DeveloperScreen.Add(Group, "Ruby shop of a build",
            static () => DeveloperForm.AskText("Ruby shop", static texts => OpenRubyShop(texts[0]).LogFailure(), ("Build", "1.2")));
        DeveloperScreen.Add(Group, "Count a super troop", CountSuperTroop);
        DeveloperScreen.Add(Group, "Doubt the network",
            static () => DeveloperForm.Ask("Doubt the network", static values => DoubtNetwork(values[0]), ("Seconds", 30)));
    }

    /// <summary>Whoever stays on the island for a while is told that the network is slow, until he leaves.</summary>
    private static void DoubtNetwork(int seconds)
    {
        var sign = new ConnectionSign(Vars.read_lok("txtSlowConnection"), covers: false);
        SceneManager.Current!.Add(new UiRoot(HomeScreen.LayerOrder + 50)
        {
            Name = "Doubt",
            Components = { new FallbackRecconect { badNetworkPanel = sign, timeoutTimeT = seconds } },
            Children = { sign },
        });
    }

    /// <summary>Has one stand on the town hall's shelf, ready to be claimed.</summary>
    private static void AddAchievement()
    {
        HQAchievements.orders.Add(new(
            FirstAchievement + HQAchievements.orders.Count, "tabAchievements", "show_unit", [], [new() { Id = 6101, itemType = ItemTypeE.UNIT }],
            [new() { Id = EntityIds.Gold, amount = 100 }, new() { Id = 6101, itemType = ItemTypeE.UNIT, amount = 2 }], IsDone: true));
        new Panel("Achievements") { Width = 760, Height = 420, Children = { new HQAchievements() } }.Open();
    }

    /// <summary>A film that brings nothing by itself.</summary>
    private static async Task DoubleGold()
    {
        if (await GameAdverts.Watch("DoubleGold"))
            AppsFlyerCustomEvents.instance.VideoWatchedEvent("double_gold");
    }

    /// <summary>Builds without a full number sell no rubies: something covers the shop.</summary>
    private static async Task OpenRubyShop(string build)
    {
        UIController.uic?.OpenRubiesPanel();
        for (double end = Time.RealNow + 3; Time.RealNow < end && Modals.Top is not ShopPanel;)
            await Time.RealDelay(0.05);
        if (build.Split('.').Length < 3 && Modals.Top is ShopPanel shop)
            shop.Add(new Box(BoxLook.Dark)
            {
                Name = "RubyBlocker",
                Floats = true,
                Solid = true,
                AlignX = Align.Stretch,
                AlignY = Align.Stretch,
                Margin = (22, 44, 22, 22),
                Children = { new Label("Not yet", Theme.Large) { TextAlign = Align.Center } },
            });
    }

    private static async Task CountSuperTroop()
    {
        var answer = await MessageClient.Ask<IncrementSuperTrooperCounterRequestT, IncrementSuperTrooperCounterResponseT>(
            RPCMessageID.IncrementSuperTrooperCounterRequest, new() { Authorization = MessageClient.Authorization, Points = 1 });
        Findings.Show("Super troops", answer is null ? "no answer" : answer.Result ? "counted" : "Super Trooper Counter increment failed");
    }
}
