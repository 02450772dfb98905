using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class OrderFigureTests : IslandByHand
{
    private const int Wheat = 101, Flour = 221, Trooper = 6103;

    [Fact]
    public void A_troop_in_training_shows_the_time_of_all_and_the_price_of_the_next()
    {
        var recruit = ItemHelper.GetItemById(Trooper)!;
        var barracks = At(BarracksSlot);
        int now = GameTime.GetEpochSeconds();
        BulkWorkItems Recruit(int seconds) => new() { item = new() { id = Trooper, amount = 1 }, timestamp = now + seconds };
        barracks.SetBuildingValues(new()
        {
            id = barracks.Id,
            location = BarracksSlot,
            status = "producing",
            work_items = [Recruit(recruit.build_time / 2), Recruit(recruit.build_time * 3 / 2), Recruit(recruit.build_time * 5 / 2)],
        });
        Assert.Equal((recruit.build_time * 5 / 2, (recruit.price_r + 1) / 2), (barracks.Work!.SecondsLeft, barracks.Work.RubyPrice));

        SpeedUpPanel.OpenFor(barracks);
        UiTest.Wait(0.5);
        Assert.True(UiTest.Has(string.Format(Vars.read_lok("btnFilm"), 10)), string.Join(" / ", UiTest.Texts));
        Assert.True(UiTest.Has("Finish 1 now"));

        // Goods are paid for one by one as well, though their countdown is that of the next piece.
        var mill = At(MillSlot);
        BulkWorkItems Sack(int seconds) => new() { item = new() { id = Flour, amount = 1 }, timestamp = now + seconds };
        foreach (var (sacks, text) in new[] { (2, "Finish 1 now"), (1, "Finish now") })
        {
            mill.SetBuildingValues(new()
            {
                id = mill.Id,
                location = MillSlot,
                status = "producing",
                work_items = [.. Enumerable.Range(1, sacks).Select(number => Sack(60 * number))],
            });
            Assert.Equal(text, WorkBox.FinishTextOf(mill.Work!));
        }
    }

    [Fact]
    public void An_order_tells_need_and_stock_and_is_silent_at_its_bounds()
    {
        var sounds = new List<string>();
        Tap(MillSlot);
        UiTest.Click(UiTest.Find<RecipeCell>("Flour"));
        UiTest.Wait(0.4);
        Assert.True(UiTest.Has($"x 2 ({Held(Wheat)})"), string.Join(" / ", UiTest.Texts));
        UiRoot.Sound = sounds.Add;
        Click("Minus");
        Assert.Empty(sounds);
        for (int i = 1; i < At(MillSlot).QueueCapacity; i++)
            Click("Plus");
        Assert.True(UiTest.Has($"x {2 * At(MillSlot).QueueCapacity} ({Held(Wheat)})"));
        sounds.Clear();
        Click("Plus");
        Assert.Empty(sounds);
    }
}
