using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Server.Domain;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class NextLevelTests : IslandByHand
{
    /// <summary>Nobody leads it, yet all others are measured by it.</summary>
    private const int Chockball = 6117;

    private const int Quarters = 5004;

    protected override string Start => "settled";

    [Fact]
    public void Troops_that_wait_for_a_larger_garrison_are_named_and_can_rise_with_it()
    {
        int[] waiting = [.. new UpgradeRequirements(At(Quarters)).Waiting];
        Assert.NotEmpty(waiting);
        Assert.All(waiting, unit => Assert.Contains(new UpgradeUnit(unit).Needs, static need => need.Id == BuildingIds.Garrison && !need.IsMet));
        Owe(EntityIds.Rubies, 200);
        Do(PlayerData.AddRubin(200));
        Assert.True(Do(At(Quarters).UpgradeThisBuilding(rubies: true)));
        Do(Village.Synchronise("test"));
        Assert.All(waiting, unit => Assert.DoesNotContain(new UpgradeUnit(unit).Needs, static need => !need.IsMet));
        Assert.Empty(waiting.Intersect(new UpgradeRequirements(At(Quarters)).Waiting));
    }

    [Fact]
    public void The_next_town_hall_names_the_level_to_which_it_lets_buildings_rise()
    {
        var hall = new UpgradeRequirements(At(SlotIds.Headquarters));
        int HallFor(int shownLevel) => Requirement.Of(At(Quarters).Definition, shownLevel - 1).Single(static need => need.Id == BuildingIds.Headquarters).Level;
        Assert.Equal((hall.NextLevel + 1, hall.NextLevel + 2), (HallFor(hall.OpensLevel), HallFor(hall.OpensLevel + 1)));
        Assert.Equal(0, new UpgradeRequirements(At(Quarters)).OpensLevel);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Barracks_before_a_full_garrison_grow_all_the_same(int room)
    {
        const int Recruit = 6101, Ready = 2, All = Ready + 1;
        int experience = 0;
        AtServer(turn =>
        {
            turn.Player.Rubies = 1000;
            turn.Player.Items[Recruit] = turn.Amount(Recruit) + StoreRules.FreeRoomFor(turn, turn.Content.Buildings, Recruit) - room;
            var barracks = turn.BuildingAt(BarracksSlot);
            barracks.Status = BuildingStatus.Producing;
            barracks.Jobs = [.. Enumerable.Repeat(new Job(Recruit, 1, turn.Now), Ready)];
            experience = turn.Player.Xp + turn.Definition(barracks).level_output[barracks.Level + 1].xp;
        });
        Synchronise();
        int recruits = Held(Recruit);
        Tap(BarracksSlot);
        Leave();
        Assert.Equal(recruits, Held(Recruit));

        // As long as others are in training, nobody is told to collect what finds no bed.
        AtServer(turn => turn.BuildingAt(BarracksSlot).Jobs.Add(new Job(Recruit, 1, turn.Now + 60)));
        Do(Village.Synchronise("test"));
        Assert.Equal("missingUpgrade_5", new UpgradeRequirements(At(BarracksSlot)).RefusalFor(rubies: true)?.TextKey);
        Pass(61);

        Assert.True(Do(At(BarracksSlot).UpgradeThisBuilding(rubies: true)));
        Synchronise();
        Assert.Equal(recruits + All, Held(Recruit));
        AtServer(turn => Assert.Equal(experience + BuildingRules.CollectionXp(Recruit, All), turn.Player.Xp));
    }

    [Fact]
    public void Of_units_at_one_level_the_best_fills_its_bar()
    {
        int[] measured = [.. UnitController.PlayersUnits, Chockball];
        foreach (int unit in measured)
            GameEntityStorage.Instance.Add(new TechItem(unit + EntityIds.UnitToTech, 2));
        var bars = measured.SelectMany(UnitStrength.Of).GroupBy(static strength => strength.TextKey, static strength => strength.Fill);
        Assert.All(bars, static fills => Assert.Equal(1, fills.Max(), tolerance: 0.001f));
    }

    [Fact]
    public void An_unknown_unit_asks_for_its_card_before_its_research()
    {
        int unit = UnitController.PlayersUnits.First(static unit => !UnitController.IsResearched(unit) && Held(unit) == 0);
        Assert.Equal(("missingUpgrade_1", unit), (new UpgradeUnit(unit).Refusal!.TextKey, new UpgradeUnit(unit).Refusal!.Missing));
        GameEntityStorage.Instance.Add(new UnitItem(unit, 1));
        Assert.Equal("txtReminderMissing_26", new UpgradeUnit(unit).Refusal!.TextKey);
    }
}
