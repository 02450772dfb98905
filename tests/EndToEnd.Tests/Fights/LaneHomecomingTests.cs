/*
 * Wins a fight against the computer while the server is stopped, or while only the message ticket
 * is unusable, and checks that the victory is counted once after the return to Base. The outcome
 * waits in FightOutcomes.Own in the meantime and has to be empty again before the player's data is
 * read.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Fight;
using Velmor.LaneFight;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;

namespace Velmor.EndToEnd.Tests;

public sealed class LaneHomecomingTests : FightGame
{
    /// <summary>The server's other port may also be closed for ever: what is won against the computer counts all the same.</summary>
    [Theory]
    [InlineData(LaneFightKinds.Arena, TokenIds.TokenFriendlyFight, true)]
    [InlineData(LaneFightKinds.Arena, TokenIds.TokenFriendlyFight, false)]
    [InlineData(FightIds.FirstGuidedFight, TokenIds.TokenLaneLesson, true)]
    public void What_was_won_while_the_server_was_away_comes_home_later(int kind, int token, bool isAllAway)
    {
        AtServer(static turn => turn.Player.Items[TokenIds.TokenPirateFought] = 1);
        Synchronise();
        int points = Held(CounterIds.CounterPowerPoints);
        LobbyScene.Open(kind);
        Assert.True(GameLoop.StepUntil(static () => SceneManager.FindComponent<LaneClient>()?.Fight.Phase == BattlePhase.Running));
        // The fight is aged beyond PowerPoints.ShortestSeconds before the connection is taken away
        // and the computer's side leaves.
        ServerClock.Advance(TimeSpan.FromSeconds(PowerPoints.ShortestSeconds + 1));
        if (isAllAway)
            StopServer();
        else
            Net.ServiceAddresses.MessageTicket = "closed";
        SceneManager.FindComponent<LaneHost>()!.Match.Leave(1);
        Assert.True(GameLoop.StepUntil(static () => PvpEnvironmentControll.instance!.EndGamePanel is not null));
        if (isAllAway)
        {
            // With the server stopped, the outcome must be kept and still be unaccepted; the
            // server is started again only after that.
            Assert.False(Assert.Single(FightOutcomes.Own).IsAccepted);
            StartServer();
        }
        UiTest.Find<ExitBtn>("Exit").BtnExitClicked();
        Assert.True(GameLoop.StepUntil(() =>
        {
            // The server may have heard of the beginning only just now.
            ServerClock.Advance(TimeSpan.FromSeconds(0.1));
            return SceneManager.Current?.Name == "Base" && FightOutcomes.Own.Count == 0;
        }));
        Synchronise();
        // Exactly 600 points and one token: an outcome counted twice would give 1200 and 2.
        Assert.Equal((points + 600, 1), (Held(CounterIds.CounterPowerPoints), Held(token)));
    }
}
