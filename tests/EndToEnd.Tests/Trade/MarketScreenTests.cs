using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;
using HttpClient = Zurazar.HttpClient;

namespace Velmor.EndToEnd.Tests;

/// <summary>The market by hand, as somebody without neighbours has it.</summary>
public sealed class MarketScreenTests : IslandGame
{
    private const int Gold = 3001, Dough = 211, Flour = 221, Shards = 3011, Pig = 3385, Squad = 6101;

    public MarketScreenTests()
    {
        Wait(HttpClient.InsertRewards([new(3002, 50), new(Gold, 3000), new(Dough, 40)]));
        ShowQuietHome();
    }

    protected override string Start => "settled";

    [Fact]
    public void Goods_are_bought_where_the_ship_lies_and_come_home_with_it()
    {
        Do(ShipHandler.CreateShip());
        OpenMarket();
        UiTest.Click(UiTest.Find<GoodsCell>($"Good {Flour}"));
        Pass(0);
        Click("Sail");
        Pass(ShipRules.TripSeconds + 1);
        UiTest.Wait(1);

        // One buys from one offer, here from the second.
        int gold = Held(Gold), flour = Held(Flour);
        var offer = Wait(MarketNew.Search(Flour))[1];
        Click($"Offer {offer.id}");
        UiTest.Click(UiTest.Find<Widget>("Amount"));
        foreach (char digit in "99")
            UiTest.Press((Engine.Platform.Key)digit);
        Click("Buy");
        int bought = Math.Min(offer.item.amount, ShipRules.RoomOf(0));
        Assert.Equal((bought, gold - bought * offer.item.price), (ShipHandler.Own!.Sum, Held(Gold)));

        // What cannot be paid is refused, not cut to the purse.
        AtServer(static turn => turn.Player.Items[Gold] = 1);
        Synchronise();
        UiTest.Wait(1);
        var amount = UiTest.Find<AmountPicker>("AmountPicker");
        amount.Value = amount.Max;
        Assert.True(amount.Max > 1);
        // A button that has become dearer rests first, from when it shows; which offer is dearer changes by the day.
        UiRoot.LayOut();
        UiTest.Wait(0.2);
        Click("Buy");
        Assert.Equal((Refusal.Gold.TextKey, 1), (Refusals.Last().TextKey, Held(Gold)));
        Click("All right");

        Click("Close");
        Assert.Equal(ShipStatus.travelingToVillage, ShipHandler.Own!.Status);
        Pass(ShipRules.TripSeconds + 1);
        Assert.True(Do(ShipHandler.UnloadAll()));
        Assert.Equal(flour + bought, Held(Flour));
        Compare();
    }

    [Fact]
    public void The_chart_of_what_is_for_sale_tells_of_the_price_that_one_pays()
    {
        OpenMarket();
        foreach (var good in MarketNew.Goods.Where(static good => good.amount > 0).Take(5).ToArray())
        {
            UiTest.Click(UiTest.Find<GoodsCell>(GoodsCell.NameOf(good)));
            UiTest.Wait(0.2);
            var chart = UiTest.Shown.OfType<PriceChart>().Last();
            int usual = int.Parse(string.Concat(chart.Tip!.Where(char.IsDigit)));
            Assert.Equal((good.id, good.price), (good.id, chart.Days[^1]));
            // Its tag says the same in percent.
            Assert.InRange(100 + PriceChart.ChangeOf(good), 100.0 * good.price / usual - 5, 100.0 * good.price / usual + 5);
        }
    }

    [Fact]
    public void Sold_goods_are_announced_after_a_restart_and_their_gold_is_collected_once()
    {
        Do(ShipHandler.CreateShip());
        OpenMarket();
        Click("Tab Sell");
        UiTest.Click(UiTest.Find<ItemTile>($"Ware {Dough}"));
        Pass(0);
        int dough = Held(Dough);
        var amount = UiTest.Find<AmountPicker>("AmountPicker");
        amount.Value = 10;
        UiTest.Find<AmountPicker>("Price").Value = 13;
        Click("Place on market");
        Assert.Equal(dough - 10, Held(Dough));

        // Whoever stands there sees it happen.
        Pass(86400);
        Assert.True(GameLoop.StepUntil(static () => UiTest.Shown.Any(static button => button.Name == "Collect gold")));
        Click("Close");
        Assert.Equal((Dough, 13, 10), (SoldGoods.All.Single().id, SoldGoods.All.Single().price, SoldGoods.All.Single().amount));
        // Quests hear of it before the gold is fetched.
        Assert.True(Held(CounterIds.Sales) > 0);
        // Whoever only looks at it is called again.
        UiTest.Find<MapBubble>("Market notification").Click();
        Click("Close");
        Do(MarketNew.ReadStall());
        UiTest.Find<MapBubble>("Market notification").Click();
        int gold = Held(Gold);
        Click("Collect");
        Assert.Equal(gold + 130, Held(Gold));
        Do(MarketNew.GetMarketGold());
        Assert.Equal(gold + 130, Held(Gold));
        Assert.Empty(SoldGoods.All);
        Compare();
    }

    [Fact]
    public void What_is_bought_while_a_window_lies_open_makes_room_and_brings_gold_there()
    {
        Do(ShipHandler.CreateShip());
        AtServer(static turn => turn.Player.Stall.Listings =
            [.. Enumerable.Range(1, 40).Select(static id => new Server.Domain.Listing(id, Dough, 1, 1_000_000))]);
        OpenMarket();
        Click("Tab Sell");
        Assert.True(UiTest.Find<Button>(GuideNames.PlaceOnMarket).Grey);
        AtServer(static turn => (turn.Player.Stall.Listings, turn.Player.Stall.Gold) = ([], 120));
        Do(MarketNew.ReadStall());
        UiTest.Wait(0.5);
        Assert.False(UiTest.Find<Button>(GuideNames.PlaceOnMarket).Grey);
        Click("Collect gold");
        AtServer(static turn => turn.Player.Stall.Gold = 150);
        Do(MarketNew.ReadStall());
        UiTest.Wait(0.5);
        Assert.Equal(150, UiTest.Find<Button>("Collect").Price);
    }

    [Fact]
    public void Goods_keep_their_places_while_they_are_sold()
    {
        Do(ShipHandler.CreateShip());
        OpenMarket();
        Click("Tab Sell");
        string[] places = Places();
        int first = int.Parse(places[0].Split(' ')[1], System.Globalization.CultureInfo.InvariantCulture);
        UiTest.Click(UiTest.Find<ItemTile>(places[1]));
        Pass(0);
        var (amount, price) = (UiTest.Find<AmountPicker>("AmountPicker"), UiTest.Find<AmountPicker>("Price"));
        Assert.Equal((1, price.Min), (amount.Value, price.Value));
        amount.Value = amount.Max;
        Click(GuideNames.PlaceOnMarket);
        Assert.Equal(["Empty place", .. places[2..]], Places()[1..]);
        Assert.True(Held(first) > 0);

        static string[] Places() => [.. UiTest.Shown.Where(static tile => tile.Name == GuideNames.FirstGoods
            || tile.Name.StartsWith("Ware ", StringComparison.Ordinal) || tile.Name == "Empty place")
            .Select(static tile => tile is ItemTile ware ? $"Ware {ware.Icon}" : tile.Name)];
    }

    [Fact]
    public void Enter_offers_nothing_at_sea_and_what_was_set_outlasts_a_refusal()
    {
        Do(ShipHandler.CreateShip());
        Do(ShipHandler.SendShip());
        OpenMarket();
        Click("Tab Sell");
        UiTest.Click(UiTest.Find<ItemTile>($"Ware {Dough}"));
        UiTest.Wait(0.5);
        UiTest.Find<AmountPicker>("Price").Value = 13;
        var amount = UiTest.Find<AmountPicker>("AmountPicker");
        UiTest.Click(amount.SelfAndDescendants().OfType<Widget>().First(static part => part.Name == "Amount"));
        UiTest.Press(Engine.Platform.Key.D7);
        Assert.Equal(7, amount.Value);
        UiTest.Press(Engine.Platform.Key.Enter);
        Pass(0);
        Assert.Empty(MarketNew.Stall!.items);
        Assert.Empty(Refusals);

        Pass(ShipRules.TripSeconds + 1);
        AtServer(static turn => turn.Player.Items[Dough] = 6);
        Click(GuideNames.PlaceOnMarket);
        Assert.Equal("market_too_late", Refusals.Last().TextKey);
        Assert.Equal((6, 13), (UiTest.Find<AmountPicker>("AmountPicker").Value, UiTest.Find<AmountPicker>("Price").Value));
    }

    [Fact]
    public void Enter_after_the_price_offers_the_goods_and_later_changes_it()
    {
        Do(ShipHandler.CreateShip());
        OpenMarket();
        Click("Tab Sell");
        UiTest.Click(UiTest.Find<ItemTile>($"Ware {Dough}"));
        Enter(13);
        Click($"Bay {MarketNew.Stall!.items.Single().id}");
        Enter(14);

        void Enter(int price)
        {
            UiTest.Wait(1);
            var picker = UiTest.Find<AmountPicker>("Price");
            picker.Value = price;
            UiTest.Click(picker.SelfAndDescendants().OfType<Widget>().First(static part => part.Name == "Amount"));
            // Whoever presses twice means one.
            UiTest.Press(Engine.Platform.Key.Enter);
            UiTest.Press(Engine.Platform.Key.Enter);
            Pass(0);
            UiTest.Press(Engine.Platform.Key.Enter);
            Pass(0);
            Assert.Equal(price, Assert.Single(MarketNew.Stall!.items).item.price);
        }
    }

    [Fact]
    public void A_second_press_sells_nothing_more_though_news_have_written_the_box_anew()
    {
        Do(ShipHandler.CreateShip());
        OpenMarket();
        Click("Tab Sell");
        var news = MarketNew.Refresh();
        HttpClient.AnswerWith(new LostAnswers());
        UiTest.Click(GuideNames.PlaceOnMarket);
        Wait(news);
        UiTest.Wait(0.1);
        UiTest.Click(GuideNames.PlaceOnMarket);
        Pass(0);
        Assert.Single(MarketNew.Stall!.items);
    }

    [Fact]
    public void A_double_click_sells_once_however_quickly_the_server_answers()
    {
        Do(ShipHandler.CreateShip());
        OpenMarket();
        Click("Tab Sell");
        UiTest.Wait(0.6);
        var place = UiTest.Middle(UiTest.Find<Button>(GuideNames.PlaceOnMarket));
        UiTest.ClickAt(place);
        UiTest.Wait(0.15);
        UiTest.ClickAt(place);
        Pass(0);
        Assert.Single(MarketNew.Stall!.items);
    }

    [Fact]
    public void A_ship_that_two_windows_send_off_sails_once_and_without_complaint()
    {
        Do(ShipHandler.CreateShip());
        Assert.Equal([true, false], Do(Task.WhenAll(ShipHandler.SendShip(), ShipHandler.SendShip())));
        Assert.Equal(ShipStatus.travelingToMakret, ShipHandler.Own!.Status);
        Assert.Empty(Refusals);
    }

    [Fact]
    public void Whoever_would_sell_a_guard_is_asked_first()
    {
        AtServer(static turn =>
        {
            (turn.Player.Items[Squad], turn.Player.Counters[CounterIds.CounterPowerPoints]) = (3, 100_000);
            turn.Player.Guards[13031] = new(Squad, 1);
        });
        Synchronise();
        Do(ShipHandler.CreateShip());
        OpenMarket();
        Click("Tab Sell");
        UiTest.Click(UiTest.Find<ItemTile>($"Ware {Squad}"));
        Pass(0);
        UiTest.Find<AmountPicker>("AmountPicker").Value = 3;
        Click(GuideNames.PlaceOnMarket);
        Assert.Equal((true, 3), (UiTest.Has(Vars.read_lok("defence_gap")), Held(Squad)));
        Click("Confirm");
        Assert.Equal((0, 3), (Held(Squad), MarketNew.Stall!.items.Single().item.amount));
    }

    [Fact]
    public void The_quay_leads_to_the_stall_whether_or_not_there_is_a_ship()
    {
        AtServer(static turn => turn.Player.Quests[QuestIds.Harbour] = new() { Collected = true });
        Synchronise();
        EnterFromQuay();
        Assert.True(UiTest.Find<Button>("At sea").Enabled);
        Assert.True(GameLoop.StepUntil(static () => Held(TokenIds.TokenTradeBuy) > 0));
        Modals.CloseAll();

        Do(ShipHandler.CreateShip());
        EnterFromQuay();
        foreach (string name in new[] { GuideNames.FirstGoods, GuideNames.PlaceOnMarket })
            Click(name);
        Assert.Single(MarketNew.Stall!.items);

        void EnterFromQuay()
        {
            CameraClickOnObject.cameraClickOnObject!.HitSorter(SceneManager.FindByTag(GuideNames.Port).Single());
            Pass(0);
            UiTest.Wait(0.5);
        }
    }

    [Fact]
    public void Goods_stay_chosen_with_a_new_price_and_when_they_are_taken_home()
    {
        Do(ShipHandler.CreateShip());
        Assert.True(Do(MarketNew.Sell(Dough, 10, 130)));
        OpenMarket();
        Click("Tab Sell");
        Click($"Bay {MarketNew.Stall!.items.Single().id}");
        UiTest.Find<AmountPicker>("Price").Value = 120;
        // The island looks after the stall every minute.
        Do(MarketNew.ReadStall());
        UiTest.Wait(0.1);
        Assert.Equal(120, UiTest.Find<AmountPicker>("Price").Value);
        Click("Change price");
        Assert.NotNull(UiTest.Find<Widget>($"Listing {MarketNew.Stall.items.Single().id}"));
        Click("Take back");
        Assert.NotNull(UiTest.Find<Widget>($"Selling {Dough}"));
    }

    [Fact]
    public void Goods_with_a_new_price_from_another_computer_are_not_called_sold_out()
    {
        Do(ShipHandler.CreateShip());
        Assert.True(Do(MarketNew.Sell(Dough, 10, 130)));
        OpenMarket();
        Click("Tab Sell");
        Click($"Bay {MarketNew.Stall!.items.Single().id}");
        ChangeElsewhere(110);
        Assert.Equal(110, UiTest.Find<AmountPicker>("Price").Value);
        UiTest.Find<AmountPicker>("Price").Value = 120;
        ChangeElsewhere(125);
        Assert.Equal(120, UiTest.Find<AmountPicker>("Price").Value);
        Click("Change price");
        Assert.Equal(120, MarketNew.Stall.items.Single().item.price);
        // Also back to what was set here before.
        foreach (int price in (int[])[130, 120])
        {
            ChangeElsewhere(price);
            Assert.Equal(price, UiTest.Find<AmountPicker>("Price").Value);
        }

        void ChangeElsewhere(int price)
        {
            AtServer(turn => Server.Domain.Market.Reprice(turn, turn.Player.Stall.Listings.Single().Id, price));
            Do(MarketNew.ReadStall());
            UiTest.Wait(0.1);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_aims_at_goods_that_others_buy_up_presses_nothing_else_in_their_place(bool hasMore)
    {
        Do(ShipHandler.CreateShip());
        Assert.True(Do(MarketNew.Sell(Dough, 10, 130)));
        if (hasMore)
            Assert.True(Do(MarketNew.Sell(Dough, 5, 110)));
        OpenMarket();
        Click("Tab Sell");
        Click($"Bay {MarketNew.Stall!.items[0].id}");
        var (home, price) = (UiTest.Middle(UiTest.Find<Button>("Take back")), UiTest.Find<AmountPicker>("Price"));
        price.Value = 120;
        AtServer(static turn => Server.Domain.Market.TakeFrom(turn, turn.Player.Stall.Listings[0], 4));
        Do(MarketNew.ReadStall());
        UiTest.Wait(4);
        Assert.Equal(120, UiTest.Find<AmountPicker>("Price").Value);

        AtServer(static turn => Server.Domain.Market.TakeFrom(turn, turn.Player.Stall.Listings[0], 6));
        Do(MarketNew.ReadStall());
        UiTest.Wait(4);
        Assert.Equal("Empty bay", UiTest.Shown.OfType<StallBay>().First().Name);
        int dough = Held(Dough);
        UiTest.ClickAt(home);
        Pass(0);
        Assert.Equal((dough, hasMore ? 1 : 0), (Held(Dough), MarketNew.Stall.items.Length));
        Assert.Empty(Refusals);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_set_while_a_new_price_is_on_its_way_is_kept_also_where_somebody_was_quicker(bool isSold)
    {
        Do(ShipHandler.CreateShip());
        foreach (int price in (int[])[110, 130, 120])
            Assert.True(Do(MarketNew.Sell(Dough, 5, price)));
        OpenMarket();
        Click("Tab Sell");
        AtServer(static turn => Server.Domain.Market.TakeFrom(turn, turn.Player.Stall.Listings[0], 5));
        Do(MarketNew.ReadStall());
        Click($"Bay {MarketNew.Stall!.items[0].id}");
        if (isSold)
            AtServer(static turn => Server.Domain.Market.TakeFrom(turn, turn.Player.Stall.Listings[0], 5));

        HttpClient.AnswerWith(new LateAnswers(3, most: 3));
        var picker = UiTest.Find<AmountPicker>("Price");
        picker.Value = 120;
        UiTest.Click("Change price");
        UiTest.Wait(0.3);
        picker.Value = 125;
        for (int moment = 0; moment < 150; moment++)
        {
            UiTest.Wait(0.1);
            Assert.Equal(125, UiTest.Find<AmountPicker>("Price").Value);
        }
        string[] bays = [.. UiTest.Shown.OfType<StallBay>().Take(3).Select(static bay => $"{bay.Listing?.item.price}")];
        Assert.Equal(["", isSold ? "" : "120", "120"], bays);
        Assert.Equal(!isSold, UiTest.Find<Button>("Take back").IsUsable);
    }

    [Fact]
    public void What_was_bought_unseen_of_goods_that_are_taken_back_was_sold()
    {
        Do(ShipHandler.CreateShip());
        Assert.True(Do(MarketNew.Sell(Dough, 10, 130)));
        AtServer(static turn => Server.Domain.Market.TakeFrom(turn, turn.Player.Stall.Listings.Single(), 4));
        Assert.True(Do(MarketNew.Withdraw(MarketNew.Stall!.items.Single())));
        Assert.Equal((4, 520), (Assert.Single(SoldGoods.All).amount, MarketNew.Stall.gold));
        SoldGoods.Compare(new() { user_id = PlayerData.PlayerID + 1 });
        Assert.Empty(SoldGoods.All);
    }

    [Fact]
    public void Gold_that_was_earned_since_the_last_look_is_collected_too()
    {
        Do(ShipHandler.CreateShip());
        Assert.True(Do(MarketNew.Sell(Dough, 10, 130)));
        int gold = Held(Gold);
        AtServer(static turn => Server.Domain.Market.TakeFrom(turn, turn.Player.Stall.Listings.Single(), 4));
        Assert.True(Do(MarketNew.GetMarketGold()));
        Assert.Equal((gold + 520, 0), (Held(Gold), MarketNew.Stall!.gold));
        Assert.Empty(SoldGoods.All);
    }

    [Fact]
    public void What_was_collected_unheard_is_not_announced_again()
    {
        Do(ShipHandler.CreateShip());
        Assert.True(Do(MarketNew.Sell(Dough, 10, 130)));
        Sell(4);
        // As when the game ends before the answer.
        AtServer(static turn => Server.Domain.Market.CollectGold(turn, 520));
        Sell(2);
        Do(MarketNew.ReadStall());
        Assert.Equal((2, 260), (Assert.Single(SoldGoods.All).amount, MarketNew.Stall!.gold));

        void Sell(int pieces) => AtServer(turn => Server.Domain.Market.TakeFrom(turn, turn.Player.Stall.Listings.Single(), pieces));
    }

    [Fact]
    public void What_the_player_takes_back_was_not_sold()
    {
        Do(ShipHandler.CreateShip());
        int dough = Held(Dough);
        Assert.True(Do(MarketNew.Sell(Dough, 10, 130)));
        Assert.True(Do(MarketNew.UpdatePrice(MarketNew.Stall!.items.Single(), 120)));
        Assert.Equal(120, MarketNew.Stall.items.Single().item.price);
        Assert.True(Do(MarketNew.Withdraw(MarketNew.Stall.items.Single())));
        Assert.Empty(SoldGoods.All);
        Assert.Equal(dough, Held(Dough));
        Assert.False(Do(MarketNew.Sell(Dough, 10, 1_000)));
        Assert.Equal("market_too_late", Refusals.Last().TextKey);
        Compare();
    }

    [Fact]
    public void A_statue_takes_its_chocolate_and_is_unveiled_once_also_when_its_window_was_closed_before_the_answer()
    {
        Do(HttpClient.InsertReward(Shards, 200));
        Do(Village.Synchronise("test"));
        ShowStatues();
        Pass(0);
        var line = new Meddler { Answers = { ["buy_token"] = null } };
        HttpClient.AnswerWith(line);
        UiTest.Click($"Statue {Pig}");
        Assert.True(GameLoop.StepUntil(static () => HttpClient.IsAway));
        Modals.CloseAll();
        ShowStatues();
        UiTest.Click($"Statue {Pig}");
        UiTest.Wait(0.5);
        line.Answers.Clear();
        Assert.True(GameLoop.StepUntil(static () => Modals.Top is RewardShow));
        int unveiled = 0;
        for (int second = 0; second < 5; second++)
        {
            UiTest.Wait(1);
            unveiled += UiTest.Shown.OfType<RewardShow>().Count();
            while (Modals.Top is RewardShow)
                Modals.Close(Modals.Top);
        }
        Assert.Equal((1, 1, 120), (unveiled, Held(Pig), Held(Shards)));
        Assert.DoesNotContain(UiTest.Shown, static widget => widget.Name == $"Statue {Pig}");
        Compare();

        void ShowStatues()
        {
            UiTest.Wait(0.6);
            UIController.uic!.Show<CabinetPanel>();
            UiTest.Find<Widget>("Secret shards").Click();
            // What costs something rests first where somebody has just pressed.
            UiTest.Wait(3);
        }
    }

    [Theory]
    [InlineData(19_999, false)]
    [InlineData(20_000, false)]
    [InlineData(20_001, true)]
    public void The_black_markets_notice_door_and_shelves_agree(int points, bool isOpen)
    {
        AtServer(turn => turn.Player.Counters[CounterIds.CounterPowerPoints] = points);
        Synchronise();
        // Medals and what they open are told one after the other; the line on the screen gives way to whatever is newer.
        for (int window = 0; window < 5; window++)
        {
            UiTest.Wait(0.6);
            Modals.CloseAll();
        }
        Assert.Equal(isOpen, StoredSettings.GetInt(UIController.ToldOfBlackMarketKey) > 0);

        OpenMarket();
        Click("Tab Black market");
        UiRoot.LayOut();
        Assert.Equal(!isOpen, UiTest.Shown.OfType<BlackMarketDoor>().Any());
        Assert.Equal(isOpen, UiTest.Shown.OfType<GoodsCell>().Any(static cell => cell.Name == GoodsCell.NameOf(new() { id = Squad })));
        Assert.Equal(isOpen, MarketNew.Find(Squad) is not null);
        // Super troopers are in the catalogue, and nobody sells one.
        Assert.Equal(isOpen ? 0 : null, MarketNew.Find(6131)?.amount);
    }

    private void OpenMarket()
    {
        UIController.uic!.OpenMarket!();
        Pass(0);
        UiTest.Wait(0.5);
        UiRoot.LayOut();
    }

    private void Click(string name)
    {
        UiTest.Wait(0.6);
        UiTest.Click(UiTest.Find<Widget>(name));
        Pass(0);
        UiTest.Wait(0.3);
    }
}
