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
    [InlineData(891, true, Skip = "Fails one time in five since the game follows the server's time: the notice is then not shown")]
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
        // The notice may come and go while the home screen is still waited for.
        var notices = new Listener();
        SceneManager.Keep(new Node("Listener") { Components = { notices } });
        ShowHome();
        QuestControllerNew.controller!.Enabled = false;
        SceneManager.Find("Lessons")!.Active = false;
        UIController.uic!.NpcClose();
        for (int i = 0; i < 20; i++)
        {
            UiTest.Wait(0.5);
            // The game's time flies; the server's answer takes its own.
            Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter == 0));
        }
        notices.Node.Destroy();
        return notices.HasHeard;
    }

    /// <summary>Hears what is said on the next home screen.</summary>
    private sealed class Listener : Component
    {
        private readonly UIController? _former = UIController.uic;

        public bool HasHeard { get; private set; }

        protected override void OnLateFrame() => HasHeard |= UIController.uic is { } hub && hub != _former
            && UiTest.Texts.Contains($"{Speaker.Of(Character.Mike).Name} {Vars.read_lok("txtTraderRemind")}");
    }
}
