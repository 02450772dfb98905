using Velmor.Island;
using Velmor.Model;

namespace Velmor.EndToEnd.Tests;

public sealed class FirstHourTests
{
    private const int Gold = 3001, Rubies = 3002, Wheat = 101, OneMinute = 3101;
    private const int HeadquartersSlot = 5001, BankSlot = 5002, FarmSlot = 5006, MixerSlot = 5008, GroveSlot = 5009;

    [Fact]
    public void The_first_hour_shows_what_the_server_has_after_every_step()
    {
        using var game = new IslandSession();
        game.Compare();

        // Grow wheat, one order of three.
        var order = new ProductionOrder(IslandSession.At(FarmSlot));
        Assert.True(order.SelectProduct(order.Recipes.Single(recipe => recipe.Product == Wheat)));
        order.PlusClick();
        order.PlusClick();
        int gold = IslandSession.Held(Gold), wheat = IslandSession.Held(Wheat);
        Assert.True(game.Do(order.Produce()));
        Assert.Equal(gold - order.GoldPrice, IslandSession.Held(Gold));
        Assert.False(game.Do(order.Produce()));
        Assert.Equal("missingProduce_4", game.Refusals[^1].TextKey);
        game.Compare();

        game.Pass(order.Seconds);
        Assert.Equal(3, IslandSession.At(FarmSlot).QueueBalance);
        Assert.Equal((Wheat, 3), game.Do(IslandSession.At(FarmSlot).Collect()) is { } goods ? (goods.id, goods.amount) : default);
        Assert.Equal(wheat + 3, IslandSession.Held(Wheat));
        game.Compare();

        // Build a mixer; a second house has to wait, and a speed-up helps.
        Assert.True(game.Do(IslandSession.Island.CallCreateBuilding(Offer(MixerSlot))));
        Assert.Equal(Building.State.Building, IslandSession.At(MixerSlot).state);
        Assert.False(game.Do(IslandSession.Island.CallCreateBuilding(Offer(GroveSlot))));
        Assert.Equal("cant_build_2", game.Refusals[^1].TextKey);
        Assert.True(game.Do(IslandSession.At(MixerSlot).SpeedUp(OneMinute)));
        game.Compare();
        game.Pass(2);
        Assert.Contains(game.Finished, work => (work.Building.Location, work.Kind) == (MixerSlot, WorkKind.Construction));
        Assert.Equal(Building.State.Idle, IslandSession.At(MixerSlot).state);
        game.Compare();

        // The grove works by itself, also while nobody is there, and no further than it can hold.
        Assert.True(game.Do(IslandSession.Island.CallCreateBuilding(Offer(GroveSlot))));
        game.Pass(IslandSession.At(GroveSlot).Work!.SecondsLeft);
        game.Pass(2);
        Assert.Equal(Building.State.PassiveProducing, IslandSession.At(GroveSlot).state);
        game.Pass(24 * 3600);
        Assert.Equal(IslandSession.At(GroveSlot).QueueCapacity, IslandSession.At(GroveSlot).QueueBalance);
        game.Enter();
        Assert.Equal(IslandSession.At(GroveSlot).QueueCapacity, IslandSession.At(GroveSlot).QueueBalance);
        Assert.Equal(10, game.Do(IslandSession.At(GroveSlot).Collect())?.amount);
        game.Compare();

        // Upgrade the bank for gold, finish it for rubies; the town hall at once for rubies.
        Assert.NotNull(game.Do(IslandSession.At(BankSlot).Collect()));
        var bank = new UpgradeRequirements(IslandSession.At(BankSlot));
        Assert.True(game.Do(IslandSession.At(BankSlot).UpgradeThisBuilding(rubies: false)), game.Refusals[^1].TextKey);
        Assert.False(game.Do(IslandSession.At(HeadquartersSlot).UpgradeThisBuilding(rubies: false)));
        Assert.Equal("missingUpgrade_2", game.Refusals[^1].TextKey);
        int rubies = IslandSession.Held(Rubies), price = IslandSession.At(BankSlot).Work!.RubyPrice;
        Assert.Equal(bank.RubyPrice, price);
        Assert.True(game.Do(IslandSession.At(BankSlot).FinishWork()));
        Assert.Equal(rubies - price, IslandSession.Held(Rubies));
        Assert.Equal((1, Building.State.PassiveProducing), (IslandSession.At(BankSlot).CurrentLvl, IslandSession.At(BankSlot).state));
        game.Compare();
        Assert.True(game.Do(IslandSession.At(HeadquartersSlot).UpgradeThisBuilding(rubies: true)), game.Refusals[^1].TextKey);
        Assert.Equal(1, IslandSession.At(HeadquartersSlot).CurrentLvl);
        game.Compare();

        // Demolishing costs rubies that a new player has to earn first.
        Assert.False(game.Do(IslandSession.Island.DestroyBuilding(IslandSession.At(MixerSlot))));
        Assert.Equal(Refusal.Rubies, game.Refusals[^1]);
        game.Do(PlayerData.AddRubin(100));
        Assert.True(game.Do(IslandSession.Island.DestroyBuilding(IslandSession.At(MixerSlot))));
        Assert.False(IslandSession.Island.slots.Single(slot => slot.locationID == MixerSlot).hasBuilding);
        game.Compare();
    }

    [Fact]
    public void A_full_storehouse_takes_nothing_more_and_names_itself()
    {
        using var game = new IslandSession();
        var order = new ProductionOrder(IslandSession.At(FarmSlot));
        order.SelectProduct(order.Recipes[0]);
        Assert.True(game.Do(order.Produce()));
        game.Pass(order.Seconds);
        PlayerData.InsertResourcesToServer(Wheat, 398);
        game.Do(IslandSession.Island.Synchronise("test"));

        Assert.Null(game.Do(IslandSession.At(FarmSlot).Collect()));
        Assert.Equal(new Refusal("txtStorageFull", 1019), Assert.Single(game.Refusals));
        Assert.Equal(1, IslandSession.At(FarmSlot).QueueBalance);
        game.Compare();
    }

    private static ConstructionOffer Offer(int location) =>
        ConstructionOffer.For(IslandSession.Island.slots.Single(slot => slot.locationID == location))[0];
}
