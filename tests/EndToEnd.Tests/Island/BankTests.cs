using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class BankTests : IslandByHand
{
    private const int BankSlot = 5002;

    [Fact]
    public void The_first_coin_shows_over_the_bank_and_a_full_one_says_so_when_it_is_tapped()
    {
        var bank = At(BankSlot);
        Do(bank.Collect());
        UiTest.Wait(1.2);
        Assert.Null(UiRoot.Find($"Ready {BankSlot}"));
        for (int i = 0; i < 600 && bank.QueueBalance == 0; i++)
            Pass(1);
        UiTest.Wait(1.2);
        Assert.NotNull(UiRoot.Find($"Ready {BankSlot}"));

        Do(HttpClient.InsertReward(EntityIds.Gold, Store.FreeRoom(bank)));
        Do(Village.Synchronise("test"));
        Pass(60);
        int gold = Held(EntityIds.Gold);
        CameraClickOnObject.cameraClickOnObject!.BuildingObj(bank);
        Assert.Equal("txtBankFull", Refusals[^1].TextKey);
        Assert.IsType<RefusalPanel>(Modals.Top);
        Assert.Equal(gold, Held(EntityIds.Gold));
    }
}
