using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class SpellKitchenTests : IslandByHand
{
    private const int Plot = 5019, Dill = 250, Frostmint = 252, Paprika = 270, Pepper = 271, SmokeScreen = 6001;

    protected override string Start => "settled";

    [Fact]
    public void Any_two_spices_may_be_tried_and_a_spell_is_known_once_it_was_cooked()
    {
        Do(PlayerData.UnlockSlots([Plot]));
        Do(HttpClient.InsertRewards([new(Dill, 1), new(Paprika, 1)]));
        Assert.True(Do(Village.CreateBuilding(BuildingIds.SpellKitchen, Plot)));
        Assert.True(Do(At(Plot).FinishWork()));

        // Nothing of these is there: the kitchen opens all the same, and shows the way.
        Choose(Frostmint, Pepper);
        Click("Produce");
        Assert.Equal("missingProduce_2", Refusals[^1].TextKey);
        Assert.True(UiTest.Has("Show me"));
        Leave();

        Choose(Dill, Paprika);
        Assert.False(UiTest.Has("Smoke Screen"));
        int spells = Held(SmokeScreen);
        Click("Produce");
        Leave();
        Pass(90);
        Do(At(Plot).Collect());
        Assert.Equal(spells + 1, Held(SmokeScreen));
        Choose(Dill, Paprika);
        Assert.True(UiTest.Has("Smoke Screen"));
        Compare();
    }

    [Fact]
    public void The_kitchen_lets_nobody_in_before_there_are_spices()
    {
        Do(PlayerData.UnlockSlots([Plot]));
        Assert.True(Do(Village.CreateBuilding(BuildingIds.SpellKitchen, Plot)));
        Assert.True(Do(At(Plot).FinishWork()));
        PlayerData.ReplaceGameEntityWithNewAmount(EntityIds.DrowsyDill, 0);
        CameraClickOnObject.cameraClickOnObject!.BuildingObj(At(Plot));
        Assert.Equal("txtReminderMissing_1", Refusals[^1].TextKey);
        Assert.IsType<RefusalPanel>(Modals.Top);
        Leave();

        PlayerData.ReplaceGameEntityWithNewAmount(QuestIds.EmberGate, QuestRecords.CollectedAmount);
        CameraClickOnObject.cameraClickOnObject!.BuildingObj(At(Plot));
        Assert.IsType<BuildingPanel>(Modals.Top);
    }

    private void Choose(params int[] spices)
    {
        CameraClickOnObject.cameraClickOnObject!.OpenPopUp(At(Plot));
        Pass(0);
        UiTest.Wait(0.4);
        foreach (int spice in spices)
            UiTest.Click(UiTest.Find<Column>($"Spice {spice}"));
        Pass(0);
    }
}
