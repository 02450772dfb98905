using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;
using Trader = Velmor.Server.Domain.Trader;

namespace Velmor.EndToEnd.Tests;

/// <summary>Mike was there before the player.</summary>
public sealed class FoundMerchantTests : GameWithServer
{
    [Theory]
    [InlineData(891, true)]
    [InlineData(890, false)]
    public void Whoever_finds_Mike_is_told_once_a_visit_unless_he_is_about_to_leave(int secondsLeft, bool isTold)
    {
        long now = ServerClock.GetUtcNow().ToUnixTimeSeconds();
        ServerClock.Advance(TimeSpan.FromSeconds(Trader.Round - now % Trader.Round + Trader.Stay - secondsLeft));
        Time.Clock = ServerClock;
        SignIn();
        AtServer(static turn => turn.Player.Quests[QuestIds.questForBosFight3_2] = new() { Collected = true });
        Synchronise();
        Assert.Equal(isTold, ComesHomeTo());
        Assert.False(ComesHomeTo());
    }

    private static bool ComesHomeTo()
    {
        ShowHome();
        QuestControllerNew.controller!.Enabled = false;
        SceneManager.Find("Lessons")!.Active = false;
        UIController.uic!.NpcClose();
        bool isTold = false;
        for (int i = 0; i < 20; i++)
        {
            UiTest.Wait(0.5);
            isTold |= UiTest.Texts.Contains($"{Speaker.Of(Character.Mike).Name} {Vars.read_lok("txtTraderRemind")}");
        }
        return isTold;
    }
}
