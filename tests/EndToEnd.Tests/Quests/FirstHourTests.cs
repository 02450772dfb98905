using Velmor.Engine;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Fight;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class FirstHourTests : IslandGame
{
    private const int Gold = 3001, Rubies = 3002, Wheat = 101, OneMinute = 3101, CookieSquad = 6101, HarvestWheat = 10153;
    private const int HeadquartersSlot = 5001, BankSlot = 5002, FarmSlot = 5006, MillSlot = 5007,
        MixerSlot = 5008, GroveSlot = 5009, ArmyLabSlot = 5015, BarracksSlot = 5005;

    protected override bool PaysOnTrust => false;

    [Fact]
    public void The_first_hour_shows_what_the_server_has_after_every_step()
    {
        Compare();

        // Grow wheat, one order of three.
        var order = new ProductionOrder(At(FarmSlot));
        Assert.True(order.SelectProduct(order.Recipes.Single(recipe => recipe.Product == Wheat)));
        order.PlusClick();
        order.PlusClick();
        int gold = Held(Gold), wheat = Held(Wheat);
        Assert.True(Do(order.Produce()));
        Assert.Equal(gold - order.GoldPrice, Held(Gold));
        Assert.False(Do(order.Produce()));
        Assert.Equal("missingProduce_4", Refusals[^1].TextKey);
        Compare();

        StoredSettings.Set(Vars.prefProduceNotif, 1);
        Pass(order.Seconds);
        Assert.Equal(3, At(FarmSlot).QueueBalance);
        Assert.Equal(0, StoredSettings.GetInt(Vars.prefProduceNotif));
        Assert.Equal((Wheat, 3), Do(At(FarmSlot).Collect()) is { } goods ? (goods.id, goods.amount) : default);
        Assert.Equal(wheat + 3, Held(Wheat));
        Compare();

        // Build a mixer; a second house has to wait, and a speed-up helps.
        Assert.True(Do(Village.CallCreateBuilding(Offer(MixerSlot))));
        Assert.Equal(Building.State.Building, At(MixerSlot).state);
        Assert.False(Do(Village.CallCreateBuilding(Offer(GroveSlot))));
        Assert.Equal("cant_build_2", Refusals[^1].TextKey);
        Assert.True(Do(At(MixerSlot).SpeedUp(OneMinute)));
        Compare();
        Pass(2);
        Assert.Contains(Finished, work => (work.Building.Location, work.Kind) == (MixerSlot, WorkKind.Construction));
        Assert.Equal(Building.State.Idle, At(MixerSlot).state);
        Compare();

        // The grove works by itself, also while nobody is there, and no further than it can hold.
        Assert.True(Do(Village.CallCreateBuilding(Offer(GroveSlot))));
        Pass(At(GroveSlot).Work!.SecondsLeft);
        Pass(2);
        Assert.Equal(Building.State.PassiveProducing, At(GroveSlot).state);
        Pass(24 * 3600);
        Assert.Equal(At(GroveSlot).QueueCapacity, At(GroveSlot).QueueBalance);
        Enter();
        Assert.Equal(At(GroveSlot).QueueCapacity, At(GroveSlot).QueueBalance);
        Do(HttpClient.BuildingCancelItem(BankSlot));
        Do(Village.Synchronise("test"));
        Assert.Equal(Building.State.Idle, At(BankSlot).state);
        Pass(5);
        Assert.Equal(Building.State.PassiveProducing, At(BankSlot).state);
        Assert.Equal(10, Do(At(GroveSlot).Collect())?.amount);
        Compare();

        // Upgrade the bank for gold, finish it for rubies; the town hall at once for rubies.
        var bank = new UpgradeRequirements(At(BankSlot));
        Assert.True(Do(At(BankSlot).UpgradeThisBuilding(rubies: false)), Refusals[^1].TextKey);
        Assert.False(Do(At(HeadquartersSlot).UpgradeThisBuilding(rubies: false)));
        Assert.Equal(("missingUpgrade_2", 1002, true), (Refusals[^1].TextKey, Refusals[^1].Missing, Refusals[^1].Hurry is not null));
        int rubies = Held(Rubies), price = At(BankSlot).Work!.RubyPrice;
        Assert.Equal(bank.RubyPrice, price);
        Assert.Equal(bank.Capacity?.Now, new UpgradeRequirements(At(BankSlot)).Capacity?.Now);
        Assert.True(Do(At(BankSlot).FinishWork()));
        Assert.Equal(rubies - price, Held(Rubies));
        Assert.Equal((1, Building.State.PassiveProducing), (At(BankSlot).CurrentLvl, At(BankSlot).state));
        Compare();
        int hall = new UpgradeRequirements(At(HeadquartersSlot)).RubyPrice;
        Assert.False(Do(At(HeadquartersSlot).UpgradeThisBuilding(rubies: true)));
        Owe(Rubies, hall);
        Do(PlayerData.AddRubin(hall));
        Assert.True(Do(At(HeadquartersSlot).UpgradeThisBuilding(rubies: true)), Refusals[^1].TextKey);
        Assert.Equal(1, At(HeadquartersSlot).CurrentLvl);
        Compare();

        // Demolishing costs rubies that a new player has to earn first.
        Assert.False(Do(Village.DestroyBuilding(At(MixerSlot))));
        Assert.Equal(Refusal.Rubies, Refusals[^1]);
        Owe(3002, 100);
        Do(PlayerData.AddRubin(100));
        Assert.True(Do(Village.DestroyBuilding(At(MixerSlot))));
        Assert.False(Village.slots.Single(slot => slot.locationID == MixerSlot).hasBuilding);
        Compare();
    }

    [Fact]
    public void A_full_storehouse_takes_nothing_more_and_names_itself()
    {
        var order = new ProductionOrder(At(FarmSlot));
        order.SelectProduct(order.Recipes[0]);
        Assert.True(Do(order.Produce()));
        Pass(order.Seconds);
        Owe(Wheat, Store.FreeRoom(At(FarmSlot)));
        Do(HttpClient.InsertReward(Wheat, Store.FreeRoom(At(FarmSlot))));
        Do(Village.Synchronise("test"));

        Assert.Null(Do(At(FarmSlot).Collect()));
        // As long as it cannot grow, something has to be used up first: by the notice's way, and by the guide's.
        var outlet = Outlet.For(At(FarmSlot))!;
        Assert.Equal(new Refusal("txtStorageFull", 1019) { Hint = "txtReminderUseUp", Way = outlet.Maker.Id }, Assert.Single(Refusals));
        Assert.Equal(1, At(FarmSlot).QueueBalance);
        var way = GuideRoutines.For(PlayerQuests.Look(Vars.MetaQuestD[HarvestWheat]), isAsked: true);
        Assert.Equal(outlet.Maker.Slot.Node.Name, $"{way.First().Target}");
        // Waiting would not empty the farm.
        Assert.Equal("missingUpgrade_4", At(FarmSlot).RefusalOfBuilders?.TextKey);
        var relief = new ProductionOrder(outlet.Maker);
        relief.SelectProduct(relief.Recipes.Single(recipe => recipe.Product == outlet.Product));
        Assert.True(Do(relief.Produce()));
        Assert.Equal(1, Do(At(FarmSlot).Collect())?.amount);
        Compare();
    }

    [Fact]
    public void What_the_server_refuses_leaves_no_trace_but_the_reason()
    {
        // The game doesn't know yet that the gold is gone.
        Do(HttpClient.SpendItem(Gold, Held(Gold)));
        Assert.False(Do(Village.CallCreateBuilding(Offer(MixerSlot))));
        Assert.Equal("cant_build_1", Assert.Single(Refusals).TextKey);
        Assert.DoesNotContain(MixerSlot, Village.buildingsOnSlots);
        Assert.Equal(0, Held(Gold));
        Compare();

        // Nor does it know that there are too few rubies.
        PlayerData.ReplaceResourcesWithNewAmount(Rubies, 100);
        Assert.False(Do(Village.DestroyBuilding(At(MillSlot))));
        Assert.Equal(Refusal.Rubies, Refusals[^1]);
        Compare();
    }

    [Fact]
    public void A_lab_teaches_a_recipe_and_the_garrison_raises_a_unit()
    {
        Owe(3002, 100);
        Do(PlayerData.AddRubin(100));
        Owe(3001, 5000);
        PlayerData.AddGold(5000);
        Win(FightIds.FirstGuidedFight);
        Do(PlayerData.UnlockSlots([ArmyLabSlot]));
        Assert.True(Do(Village.CallCreateBuilding(Offer(ArmyLabSlot))));
        Assert.True(Do(At(ArmyLabSlot).FinishWork()));

        var lab = At(ArmyLabSlot);
        var leopold = ResearchOffer.For(lab).Single(offer => offer.Id == 7101);
        Assert.DoesNotContain(new ProductionOrder(At(BarracksSlot)).Recipes, recipe => leopold.Recipes.Contains(recipe.Id));
        Assert.True(Do(leopold.StartResearch()));
        Assert.Equal((WorkKind.Research, leopold.Seconds), (lab.Work!.Kind, lab.Work.SecondsLeft));
        Assert.Equal("research_miss_4", leopold.Refusal?.TextKey);
        Pass(leopold.Seconds);
        Pass(2);
        Assert.Equal(new FinishedWork(lab, WorkKind.Research, leopold.Id), Finished[^1]);
        Assert.Contains(new ProductionOrder(At(BarracksSlot)).Recipes, recipe => leopold.Recipes.Contains(recipe.Id));
        Assert.DoesNotContain(ResearchOffer.For(lab), offer => offer.Id == leopold.Id);
        Compare();

        // Two taps on the same button are one step.
        int cards = Held(CookieSquad);
        var training = new UpgradeUnit(CookieSquad);
        int level = training.Level;
        var first = training.Upgrade();
        Assert.False(Do(training.Upgrade()));
        Assert.True(Do(first));
        Assert.Equal((level + 1, cards - training.Price[0].Amount), (training.Level, Held(CookieSquad)));
        Compare();
    }

    private static ConstructionOffer Offer(int location) =>
        ConstructionOffer.For(Village.slots.Single(slot => slot.locationID == location))[0];
}
