using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class LateAnswerTests : IslandGame
{
    private const int FarmSlot = 5006, MillSlot = 5007, FreeSlot = 5018, KitchenSlot = 5019, SpellKitchen = 1013;

    protected override string Start => "settled";

    [Fact]
    public void What_was_pressed_before_the_island_was_loaded_anew_shows_there_and_is_not_pressed_twice()
    {
        AtServer(static turn => (turn.Player.Items[EntityIds.Gold], turn.Player.Rubies) = (9000, 500));
        Do(Village.Synchronise("test"));
        Do(PlayerData.UnlockSlots([FreeSlot, KitchenSlot]));
        Assert.True(Do(Village.CreateBuilding(SpellKitchen, KitchenSlot)));
        Assert.True(Do(At(KitchenSlot).FinishWork()));

        var line = new Meddler { Answers = { ["upgrade"] = null, ["create"] = null, ["delete"] = null } };
        HttpClient.AnswerWith(line);
        Task<bool>[] presses =
        [
            At(MillSlot).UpgradeThisBuilding(rubies: true),
            Village.CreateBuilding(At(FarmSlot).Id, FreeSlot),
            Village.DestroyBuilding(At(KitchenSlot)),
        ];
        Synchronise();
        Enter();
        int level = At(MillSlot).CurrentLvl;
        Assert.False(Wait(At(MillSlot).UpgradeThisBuilding(rubies: true)));

        line.Answers.Clear();
        Assert.All(presses, static press => Assert.True(Wait(press)));
        Compare();
        Assert.Equal((level + 1, Building.State.Building), (At(MillSlot).CurrentLvl, At(FreeSlot).state));
        Assert.Equal(0, Held(SpellKitchen));
    }

    [Fact]
    public void Whoever_presses_both_ways_to_a_level_pays_for_one()
    {
        AtServer(static turn => (turn.Player.Items[EntityIds.Gold], turn.Player.Items[201], turn.Player.Rubies) = (9000, 40, 500));
        Do(Village.Synchronise("test"));
        var (farm, gold) = (At(FarmSlot), Held(EntityIds.Gold));
        int next = farm.CurrentLvl + 1;
        Assert.True(Do(farm.UpgradeThisBuilding(rubies: true, next)));
        Assert.False(Do(farm.UpgradeThisBuilding(rubies: false, next)));
        Assert.Equal((next, gold, null), (farm.CurrentLvl, Held(EntityIds.Gold), farm.Work));
        // Nor is he told what the level after that would need.
        Assert.Empty(Refusals);
    }
}
