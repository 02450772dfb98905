using Velmor.Developer;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class DeveloperScreenTests : IslandByHand
{
    /// <summary>What leads away from the island, or is read card by card.</summary>
    private static readonly string[] s_exits =
        [
            "Reset the village", "Start a new game", "Start again", "Start with no settings", "Start as after an update",
            "Sign in again", "Enter it", "Go there", "Defend the village", "Defend the first ship",
            "Put one together", "Choose an opponent", "Sign-in", "Start again and again", "Animations", "Attack on a base",
        ];

    private readonly DirectoryInfo _device = Directory.CreateTempSubdirectory("velmor-device");
    private readonly List<string> _errors = [];

    public DeveloperScreenTests()
    {
        GameScenes.Register();
        // Some tools write files. Who opens a folder becomes the player whose it is.
        string session = LoginFlow.mainJwt;
        DataFolder.Open(_device.FullName);
        LoginFlow.mainJwt = session;
    }

    public override void Dispose()
    {
        base.Dispose();
        _device.Delete(recursive: true);
    }

    protected override string Start => "settled";

    [Theory]
    [InlineData("Player")]
    [InlineData("Holdings")]
    [InlineData("Server calls")]
    [InlineData("Talents")]
    [InlineData("Clans")]
    [InlineData("Social network")]
    [InlineData("Guards and ships")]
    [InlineData("Definitions")]
    [InlineData("Fights")]
    [InlineData("Quests")]
    [InlineData("Languages")]
    [InlineData("Log")]
    [InlineData("Scenes")]
    [InlineData("Other players")]
    [InlineData("View")]
    [InlineData("Pointers")]
    [InlineData("Lessons on the island")]
    [InlineData("Pirates")]
    [InlineData("World map")]
    [InlineData("Market")]
    [InlineData("Spare windows")]
    public void Every_button_of_a_group_does_something_and_breaks_nothing(string group)
    {
        Log.Written += Hear;
        string[] titles = [.. Open(group).Select(static button => button.Name)];
        Leave();
        foreach (string title in titles.Except(s_exits))
        {
            Open(group).Single(button => button.Name == title).Click();
            UiTest.Wait(0.4);
            if (Modals.Top is DeveloperForm form)
                form.Confirm!.Click();
            Pass(0);
            UiTest.Wait(0.4);
            Time.Scale = 1;
            Leave();
        }
        Log.Written -= Hear;
        Assert.Empty(_errors);
    }

    [Theory]
    [InlineData("Fight", FightScene.Name)]
    [InlineData("Lane fight", LaneFightScene.Name)]
    public void A_fight_of_ones_own_begins_as_it_was_put_together(string button, string scene)
    {
        var editor = new FightEditor();
        editor.Open();
        Pick(6101, 6104);
        Click("Enemy");
        UiTest.Find<TextInput>("Level").Text = "2";
        UiTest.Find<TextInput>(FightField.ReactionFrom).Text = UiTest.Find<TextInput>(FightField.ReactionTo).Text = "500";
        Pick(6110);
        Click(button);
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == scene));
        if (scene == FightScene.Name)
        {
            Assert.Equal([(6110, 2, 999)], FightLaunch.Current.Custom!.Enemies);
            Click("Copy");
            Assert.IsType<Findings>(Modals.Top);
        }
        else
        {
            Assert.Equal((6110, 2, 0.5f), Assert.Single(LaneSession.Current!.CustomEnemies!) switch { var enemy => (enemy.Kind, enemy.Level, enemy.Wait) });
            Assert.True(GameLoop.StepUntil(() => SceneManager.FindComponent<LaneHost>()?.Match is { Sides: [_, { Units: [{ IsReady: true }, ..] }] }));
            SceneManager.FindComponent<LaneHost>()!.Match.Leave(1);
            Assert.True(GameLoop.StepUntil(() => SceneManager.FindComponent<LaneClient>()!.Fight.Ending is not null));
            Assert.Null(PvpEnvironmentControll.instance!.Gains);
        }
        Assert.Equal([6101, 6104], CustomFightData.Load()!.CustomPlayerUnitIds);

        void Pick(params int[] units)
        {
            foreach (int unit in units)
                UiTest.Find<ItemTile>($"Unit {unit}").Click();
        }
    }

    [Fact]
    public void The_earlier_trader_sells_all_that_is_marked_in_one_deal()
    {
        Do(Trader.OpenWithStock());
        var visit = TraderHelper.Helper.GetTraderData()!;
        Leave();
        if (visit.departure_time <= GameTime.GetEpochSeconds())
            Pass(visit.arrival_time - GameTime.GetEpochSeconds() + 1);
        Do(Trader.OpenWithStock());
        TradeItem[] wares = [.. TraderHelper.Helper.GetBuyerItems()!.OrderBy(static ware => ware.price).Take(2)];
        int gold = PlayerData.PlayerGolds;
        int[] held = [.. wares.Select(static ware => Held(ware.id))];
        foreach (var ware in wares)
            UiTest.Find<Button>($"plus {ware.id}").Click();
        Click("Confirm Buy");
        Assert.Equal(held.Select(static amount => amount + 1), wares.Select(static ware => Held(ware.id)));
        Assert.Equal(gold - wares.Sum(static ware => ware.price), PlayerData.PlayerGolds);
    }

    [Theory]
    [InlineData(7, 1000, 8, "1 3 6 8 8")]
    [InlineData(10, 45, 8, "1 3 4 4")]
    public void A_held_button_marks_ever_more_pieces_but_none_that_nobody_can_pay(int price, int gold, int amount, string marked)
    {
        TraderRow? row = null;
        row = new TraderRow(new TradeItem { id = 211, price = price, amount = amount }, () => row!.Limit(gold - row.Cost));
        row.Limit(gold);
        var plus = (Button)row.FindChild("plus 211")!;
        Assert.Equal(marked, string.Join(' ', marked.Split(' ').Select(_ =>
        {
            plus.Held!();
            return row.Quantity;
        })));
    }

    [Fact]
    public void The_earlier_market_searches_goods_and_sends_the_ship()
    {
        const int Dough = 211;
        if (ShipHandler.Own is null)
            Assert.True(Do(ShipHandler.CreateShip()));
        Do(MarketTrading.Enter());
        Click("Page Buy");
        UiTest.Find<ItemTile>($"Item {Dough}").Click();
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(EntityNames.Of(Dough))));
        Click("Page Village");
        Click("Send Ship");
        Assert.Equal(ShipStatus.travelingToMakret, ShipHandler.Own!.Status);
    }

    [Fact]
    public void Nothing_is_left_of_a_village_that_was_reset()
    {
        PlayerData.AddBuilding(1001, 99);
        Open("Player").Single(static button => button.Name == "Reset the village").Click();
        Assert.True(GameLoop.StepUntil(static () => Held(1001) < 99));
    }

    private static IEnumerable<Button> Open(string group)
    {
        DeveloperScreen.Open(UIController.uic!);
        UiTest.Wait(0.4);
        Assert.True(GameLoop.StepUntil(() =>
        {
            // What a press before has found may come late.
            (Modals.Top as Findings)?.Close();
            return Modals.Top is DeveloperScreen;
        }));
        var screen = (DeveloperScreen)Modals.Top!;
        screen.SelfAndDescendants().OfType<Button>().First(button => button.Name == group).Click();
        UiTest.Wait(0.1);
        return screen.SelfAndDescendants().OfType<Grid>().Single().Children.OfType<Button>();
    }

    private void Hear(LogLevel level, string text)
    {
        // The server may refuse: the example values also name what this player lacks.
        if (level == LogLevel.Error && !text.Contains("400", StringComparison.Ordinal) && !text.Contains("BadRequest", StringComparison.Ordinal))
            _errors.Add(text);
    }
}
