using Velmor.Island;
using Velmor.Model;
using Zurazar;
using static Velmor.EndToEnd.Tests.IslandSession;

namespace Velmor.EndToEnd.Tests;

public sealed class FirstHourTests
{
    private const int Gold = 3001, Rubies = 3002, Wheat = 101, OneMinute = 3101, CookieSquad = 6101;
    private const int HeadquartersSlot = 5001, BankSlot = 5002, FarmSlot = 5006, MixerSlot = 5008, GroveSlot = 5009, ArmyLabSlot = 5015, BarracksSlot = 5005;

    [Fact]
    public void The_first_hour_shows_what_the_server_has_after_every_step()
    {
        using var game = new IslandSession();
        game.Compare();

        // Grow wheat, one order of three.
        var order = new ProductionOrder(At(FarmSlot));
        Assert.True(order.SelectProduct(order.Recipes.Single(recipe => recipe.Product == Wheat)));
        order.PlusClick();
        order.PlusClick();
        int gold = Held(Gold), wheat = Held(Wheat);
        Assert.True(game.Do(order.Produce()));
        Assert.Equal(gold - order.GoldPrice, Held(Gold));
        Assert.False(game.Do(order.Produce()));
        Assert.Equal("missingProduce_4", game.Refusals[^1].TextKey);
        game.Compare();

        game.Pass(order.Seconds);
        Assert.Equal(3, At(FarmSlot).QueueBalance);
        Assert.Equal((Wheat, 3), game.Do(At(FarmSlot).Collect()) is { } goods ? (goods.id, goods.amount) : default);
        Assert.Equal(wheat + 3, Held(Wheat));
        game.Compare();

        // Build a mixer; a second house has to wait, and a speed-up helps.
        Assert.True(game.Do(Village.CallCreateBuilding(Offer(MixerSlot))));
        Assert.Equal(Building.State.Building, At(MixerSlot).state);
        Assert.False(game.Do(Village.CallCreateBuilding(Offer(GroveSlot))));
        Assert.Equal("cant_build_2", game.Refusals[^1].TextKey);
        Assert.True(game.Do(At(MixerSlot).SpeedUp(OneMinute)));
        game.Compare();
        game.Pass(2);
        Assert.Contains(game.Finished, work => (work.Building.Location, work.Kind) == (MixerSlot, WorkKind.Construction));
        Assert.Equal(Building.State.Idle, At(MixerSlot).state);
        game.Compare();

        // The grove works by itself, also while nobody is there, and no further than it can hold.
        Assert.True(game.Do(Village.CallCreateBuilding(Offer(GroveSlot))));
        game.Pass(At(GroveSlot).Work!.SecondsLeft);
        game.Pass(2);
        Assert.Equal(Building.State.PassiveProducing, At(GroveSlot).state);
        game.Pass(24 * 3600);
        Assert.Equal(At(GroveSlot).QueueCapacity, At(GroveSlot).QueueBalance);
        game.Enter();
        Assert.Equal(At(GroveSlot).QueueCapacity, At(GroveSlot).QueueBalance);
        Assert.Equal(10, game.Do(At(GroveSlot).Collect())?.amount);
        game.Compare();

        // Upgrade the bank for gold, finish it for rubies; the town hall at once for rubies.
        Assert.NotNull(game.Do(At(BankSlot).Collect()));
        var bank = new UpgradeRequirements(At(BankSlot));
        Assert.True(game.Do(At(BankSlot).UpgradeThisBuilding(rubies: false)), game.Refusals[^1].TextKey);
        Assert.False(game.Do(At(HeadquartersSlot).UpgradeThisBuilding(rubies: false)));
        Assert.Equal("missingUpgrade_2", game.Refusals[^1].TextKey);
        int rubies = Held(Rubies), price = At(BankSlot).Work!.RubyPrice;
        Assert.Equal(bank.RubyPrice, price);
        Assert.True(game.Do(At(BankSlot).FinishWork()));
        Assert.Equal(rubies - price, Held(Rubies));
        Assert.Equal((1, Building.State.PassiveProducing), (At(BankSlot).CurrentLvl, At(BankSlot).state));
        game.Compare();
        Assert.True(game.Do(At(HeadquartersSlot).UpgradeThisBuilding(rubies: true)), game.Refusals[^1].TextKey);
        Assert.Equal(1, At(HeadquartersSlot).CurrentLvl);
        game.Compare();

        // Demolishing costs rubies that a new player has to earn first.
        Assert.False(game.Do(Village.DestroyBuilding(At(MixerSlot))));
        Assert.Equal(Refusal.Rubies, game.Refusals[^1]);
        game.Do(PlayerData.AddRubin(100));
        Assert.True(game.Do(Village.DestroyBuilding(At(MixerSlot))));
        Assert.False(Village.slots.Single(slot => slot.locationID == MixerSlot).hasBuilding);
        game.Compare();
    }

    [Fact]
    public void A_full_storehouse_takes_nothing_more_and_names_itself()
    {
        using var game = new IslandSession();
        var order = new ProductionOrder(At(FarmSlot));
        order.SelectProduct(order.Recipes[0]);
        Assert.True(game.Do(order.Produce()));
        game.Pass(order.Seconds);
        game.Do(HttpClient.InsertReward(Wheat, Store.FreeRoom(At(FarmSlot))));
        game.Do(Village.Synchronise("test"));

        Assert.Null(game.Do(At(FarmSlot).Collect()));
        Assert.Equal(new Refusal("txtStorageFull", 1019), Assert.Single(game.Refusals));
        Assert.Equal(1, At(FarmSlot).QueueBalance);
        game.Compare();
    }

    [Fact]
    public void A_lab_teaches_a_recipe_and_the_garrison_raises_a_unit()
    {
        using var game = new IslandSession();
        game.Do(PlayerData.AddRubin(100));
        PlayerData.AddGold(5000);
        game.Do(PlayerData.UnlockSlots([ArmyLabSlot]));
        Assert.True(game.Do(Village.CallCreateBuilding(Offer(ArmyLabSlot))));
        Assert.True(game.Do(At(ArmyLabSlot).FinishWork()));

        var lab = At(ArmyLabSlot);
        var leopold = ResearchOffer.For(lab).Single(offer => offer.Id == 7101);
        Assert.DoesNotContain(new ProductionOrder(At(BarracksSlot)).Recipes, recipe => leopold.Recipes.Contains(recipe.Id));
        Assert.True(game.Do(leopold.StartResearch()));
        Assert.Equal((WorkKind.Research, leopold.Seconds), (lab.Work!.Kind, lab.Work.SecondsLeft));
        Assert.Equal("research_miss_4", leopold.Refusal?.TextKey);
        game.Pass(leopold.Seconds);
        game.Pass(2);
        Assert.Equal(new FinishedWork(lab, WorkKind.Research, leopold.Id), game.Finished[^1]);
        Assert.Contains(new ProductionOrder(At(BarracksSlot)).Recipes, recipe => leopold.Recipes.Contains(recipe.Id));
        Assert.DoesNotContain(ResearchOffer.For(lab), offer => offer.Id == leopold.Id);
        game.Compare();

        // Two taps on the same button are one step.
        int cards = Held(CookieSquad);
        var training = new UpgradeUnit(CookieSquad);
        var first = training.Upgrade();
        Assert.False(game.Do(training.Upgrade()));
        Assert.True(game.Do(first));
        Assert.Equal((1, cards - training.Price[0].Amount), (training.Level, Held(CookieSquad)));
        game.Compare();
    }

    private static ConstructionOffer Offer(int location) =>
        ConstructionOffer.For(Village.slots.Single(slot => slot.locationID == location))[0];
}
