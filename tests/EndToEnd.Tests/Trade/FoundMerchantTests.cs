using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Ui;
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

    /// <summary>Whether his sign among the finds bears a mark; the line beside it gives way to whatever is newer.</summary>
    private static bool ComesHomeTo()
    {
        ShowHome();
        QuestControllerNew.controller!.Enabled = false;
        SceneManager.Find("Lessons")!.Active = false;
        UIController.uic!.NpcClose();
        string find = $"Find {Speaker.Of(Character.Mike).Name}";
        Assert.True(GameLoop.StepUntil(() => UiRoot.Find(find) is not null));
        UiTest.Wait(1);
        return UiTest.Find<Face>(find).Children.OfType<Badge>().Single().Count > 0;
    }
}
