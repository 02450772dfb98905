using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Quests;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>A quest's reward comes once, whatever happens on the way.</summary>
public sealed class QuestRewardTests : IslandGame
{
    private const int Welcome = 10468, Welcomed = 3402, KeyQuest = 10480, Next = 10045, Key = 3201, Gold = 3001;

    private readonly Meddler _line = new();

    public QuestRewardTests()
    {
        HttpClient.AnswerWith(_line);
        SceneManager.Current!.Add(new Node("Quests") { Components = { new QuestControllerNew() } });
        Pass(0);
        Do(QuestControllerNew.BuyToken(Welcomed));
        Do(QuestControllerNew.controller!.FinishQuest(Welcome));
    }

    private static int Reward => PlayerQuests.Look(Vars.MetaQuestD[KeyQuest]).Reward.Single(reward => reward.ID == Gold).Amount;

    [Fact]
    public void A_refused_end_leaves_the_quest_as_it_was_and_the_next_try_pays()
    {
        Do(QuestControllerNew.BuyToken(Key));
        Synchronise();
        int gold = Held(Gold);
        _line.Answers["quest_end"] = "error";
        Assert.False(Do(QuestControllerNew.controller!.FinishQuest(KeyQuest)));
        Assert.Equal((QuestStatusE.done, gold), (PlayerQuests.StatusOf(KeyQuest), Held(Gold)));

        _line.Answers.Clear();
        Assert.True(Do(QuestControllerNew.controller.FinishQuest(KeyQuest)));
        Assert.False(Do(QuestControllerNew.controller.FinishQuest(KeyQuest)));
        Assert.Equal((QuestStatusE.collected, gold + Reward), (PlayerQuests.StatusOf(KeyQuest), Held(Gold)));
        Compare();
    }

    [Fact]
    public void A_refused_start_is_asked_for_again()
    {
        _line.Answers["quest_start"] = "error";
        Do(QuestControllerNew.BuyToken(Key));
        Do(QuestControllerNew.controller!.FinishQuest(KeyQuest));
        Assert.Equal(QuestStatusE.available, PlayerQuests.StatusOf(Next));

        _line.Answers.Clear();
        Assert.True(GameLoop.StepUntil(() => PlayerQuests.StatusOf(Next) == QuestStatusE.active));
    }

    [Fact]
    public void A_program_that_dies_before_it_hears_of_the_reward_finds_it_paid_once()
    {
        Do(QuestControllerNew.BuyToken(Key));
        Synchronise();
        int gold = Held(Gold);
        var line = new UnheardAnswers();
        HttpClient.AnswerWith(line);
        _ = QuestControllerNew.controller!.FinishQuest(KeyQuest);
        Assert.True(GameLoop.StepUntil(() => line.IsAnswered));

        StartAgain();
        SceneManager.Current!.Add(new Node("Quests") { Components = { new QuestControllerNew() } });
        Pass(0);
        Assert.Equal((QuestStatusE.collected, gold + Reward), (PlayerQuests.StatusOf(KeyQuest), Held(Gold)));
        Compare();
    }
}
