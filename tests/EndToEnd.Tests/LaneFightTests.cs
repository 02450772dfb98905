using System.Numerics;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Fight;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Velmor.Rules.LaneFight.View;

namespace Velmor.EndToEnd.Tests;

/// <summary>Lane fights with all their lines, from the lobby to the counted result.</summary>
public sealed class LaneFightTests : GameWithServer
{
    public LaneFightTests()
    {
        Time.Clock = ServerClock;
        GameScenes.Register();
        SignIn();
    }

    [Fact]
    public void Who_finds_nobody_fights_the_computer_and_the_result_counts()
    {
        int points = PlayerData.GetValueForID(Vars.CounterPowerPoints);
        var fight = Begin(LaneFightKinds.Arena);
        Assert.True(GameLoop.StepUntil(() => fight.Phase == BattlePhase.Running));
        Assert.True(GameLoop.StepUntil(() =>
        {
            PlayCards(fight, fight.Hand.Slots);
            return fight.Statistics(fight.OwnSide).Any();
        }));

        SceneManager.FindComponent<LaneHost>()!.Match.Leave(1);
        Assert.True(GameLoop.StepUntil(() => fight.Ending is { Result: FightResult.WON }));
        var gains = Wait(PvpEnvironmentControll.instance!.Gains!);
        Assert.Equal(600, Assert.Single(gains).Amount);
        Assert.True(GameLoop.StepUntil(() => PvpEnvironmentControll.instance!.EndGamePanel is not null));
        UiTest.Click("Exit");
        Assert.True(GameLoop.StepUntil(() => LaneSession.Current is null));
        Synchronise();
        Assert.Equal(points + 600, PlayerData.GetValueForID(Vars.CounterPowerPoints));
    }

    [Fact]
    public void The_first_one_is_led_to_its_end()
    {
        var fight = Begin(LaneFightKinds.FirstFight);
        var heal = fight.Hand.Spells[0];
        Assert.True(GameLoop.StepUntil(() =>
        {
            PlayCards(fight, 2);
            return fight.Hand.Card(1) is null;
        }));
        Assert.True(GameLoop.StepUntil(() => heal.JudgeSpell(default) == CardVerdict.Fine));
        heal.CastSpell(new(-6, 0));
        Assert.True(GameLoop.StepUntil(() =>
        {
            PlayCards(fight, fight.Hand.Slots);
            return fight.Ending is not null;
        }));
        // Whoever plays on as he was shown wins.
        Assert.Equal(FightResult.WON, fight.Ending?.Result);
    }

    private static void PlayCards(ToldFight fight, int most)
    {
        for (int slot = 0; slot < most; slot++)
        {
            var place = new Vector2(-8, slot - 3.5f);
            if (fight.Hand.Judge(slot, place) == CardVerdict.Fine)
                fight.Hand.Play(slot, place);
        }
    }

    /// <summary>Goes through the lobby; nobody else is there.</summary>
    private static ToldFight Begin(int fight)
    {
        LobbyScene.Open(fight);
        Assert.True(GameLoop.StepUntil(() => SceneManager.FindComponent<LaneClient>() is not null));
        return SceneManager.FindComponent<LaneClient>()!.Fight;
    }
}
