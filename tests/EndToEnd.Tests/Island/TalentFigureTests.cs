using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class TalentFigureTests : IslandGame
{
    private const int AllPoints = 90, Plenty = 500, FirstSecondsOfWork = 3600, Recruit = 6101;

    protected override string Start => "settled";

    [Fact]
    public void With_every_talent_the_screen_shows_the_times_amounts_and_prices_that_the_server_keeps()
    {
        Do(HttpClient.InsertReward(EntityIds.SkillPoints, AllPoints));
        Do(HttpClient.InsertReward(EntityIds.Rubies, Plenty));
        Do(Village.Synchronise("test"));
        while (Vars.MetaSkillD.Values.FirstOrDefault(skill =>
            PlayerData.LevelOfSkill(skill.id) == 0 && SkillTree.IsOpen(skill, PlayerData.LevelOfSkill)) is { } next)
        {
            Do(HttpClient.UserAddSkill(next.id, 0));
            Do(HttpClient.UserAddSkillPoints(next.id, SkillTree.PointsToLearn(next.id) - PlayerData.UserSkills.GetValueOrDefault(next.id).points));
            Do(Village.Synchronise("test"));
            Assert.Equal(1, PlayerData.LevelOfSkill(next.id));
        }
        Assert.All(Vars.MetaSkillD.Keys, skill => Assert.Equal(1, PlayerData.LevelOfSkill(skill)));

        // The garrison's beds do not ask who was trained here and who was bought.
        Assert.Equal(Store.FreeRoom(At(SlotIds.Barracks)), StoreRules.FreeRoomFor(PlayerHoldings.Now, Vars.MetaBuildingD, Recruit));
        // Each of its pages names the same room.
        Assert.Equal(Store.Capacity(BuildingIds.Garrison), new UpgradeRequirements(At(SlotIds.Garrison)).Capacity?.Now);

        Pass(FirstSecondsOfWork);
        var compared = new HashSet<int>();
        foreach (var building in BuildingsController.spawnedBuildings.ToArray())
        {
            if (building.Definition.IsPassive() && building.QueueBalance is > 0 and var ready)
            {
                Assert.Equal((building.Id, ready), (building.Id, Do(building.Collect())?.amount ?? 0));
                compared.Add(building.Id);
            }
            else if (Begin(building))
            {
                var work = building.Work!;
                Assert.Equal((building.Id, (int)work.Duration), (building.Id, work.SecondsLeft));
                int price = work.RubyPrice, rubies = Held(EntityIds.Rubies);
                Assert.True(Do(building.FinishWork()));
                Assert.Equal((building.Id, price), (building.Id, rubies - Held(EntityIds.Rubies)));
                compared.Add(building.Id);
            }
        }
        Assert.Equal([1002, 1004, 1005, 1006, 1007, 1009, 1010, 1015, 1018, 1031, 1032], compared.Order());

        // At its top level, each building holds what its window has promised before.
        AtServer(static turn =>
        {
            foreach (var building in turn.Player.Buildings.Values)
                building.Level = turn.Definition(building).max_level - 1;
        });
        Do(Village.Synchronise("test"));
        foreach (var building in BuildingsController.spawnedBuildings)
        {
            var upgrade = new UpgradeRequirements(building);
            string[] promised = [.. new ThingPage(building.Id).SelfAndDescendants().OfType<Label>().Select(static label => label.Text)];
            foreach (var room in new[] { upgrade.Capacity, upgrade.Purse }.OfType<(int Now, int)>())
                Assert.Contains(room.Now.Grouped(), promised);
        }
    }

    private bool Begin(Building building)
    {
        foreach (var offer in building.Definition.recipe)
        {
            if (Vars.MetaTechD.TryGetValue(offer.id, out var tech) ? Held(offer.id) < 1 && Do(building.StartResearch(tech.id))
                : GameEntityStorage.Instance.Get(offer.id) is not null && Do(building.ProductionFromResourcesClick(1, offer.id, rubies: false)))
            {
                return true;
            }
        }
        return false;
    }
}
