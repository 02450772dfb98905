using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Players;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Startup;
using Zurazar;

namespace Velmor.Game.Tests.Quests;

/// <summary>What is written about quests has room where it shows, in every language.</summary>
public sealed class QuestTextTests : IDisposable
{
    private const float ListWidth = 716;

    public QuestTextTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void Whatever_a_quest_shows_as_its_reward_has_a_name()
    {
        Localization.Choose("eng");
        Localization.ReadXml();
        foreach (var (id, definition) in ContentFolder.Game.Quests)
            Vars.MetaQuestD.Add(id, definition);
        Assert.All(Vars.MetaQuestD.Values.SelectMany(static quest => PlayerQuests.Look(quest).Reward).Select(static reward => reward.ID).Distinct(),
            static id => Assert.NotEqual(EntityNames.KeyOf(id), EntityNames.Of(id)));
    }

    [Theory]
    [InlineData("eng")]
    [InlineData("srb")]
    [InlineData("hrv")]
    public void No_text_is_cut(string language)
    {
        Localization.Choose(language);
        Localization.ReadXml();
        foreach (var (id, definition) in ContentFolder.Game.Quests)
            Vars.MetaQuestD.Add(id, definition);
        var cut = new List<string>();
        foreach (var definition in Vars.MetaQuestD.Values.Where(static quest => !quest.silent))
        {
            var quest = PlayerQuests.Look(definition) with { Status = QuestStatusE.done };
            Widget card;
            if (definition.is_order)
            {
                card = new OrderCard(quest with { Status = QuestStatusE.inprogres }, isOpen: true) { Height = 300 };
            }
            else
            {
                var row = new QuestItemInList { Width = ListWidth };
                row.SetCard(quest);
                var note = new QuestNote(50);
                note.Show(quest with { Status = QuestStatusE.inprogres });
                var open = new QuestNote(56) { IsOpen = true };
                open.Show(quest);
                card = new Column { AlignX = Align.Start, Children = { row, note, open } };
            }
            UiTest.Show(card);
            foreach (var label in card.SelfAndDescendants(false).OfType<Label>().Where(static label => label.Wraps && label.MaxLines > 0).ToArray())
            {
                float height = label.Size.Height;
                label.MaxLines = 0;
                UiRoot.LayOut();
                if (label.Size.Height > height + 1)
                    cut.Add($"{definition.id}: {label.Text}");
            }
        }
        Assert.True(cut.Count == 0, string.Join('\n', cut));
    }

    [Theory]
    [InlineData(QuestStatusE.none, true)]
    [InlineData(QuestStatusE.inprogres, false)]
    public void An_order_that_counts_nothing_yet_says_what_it_waits_for(QuestStatusE status, bool waits)
    {
        Localization.Choose("eng");
        Localization.ReadXml();
        var order = ContentFolder.Game.Quests[10111];
        UiTest.Show(new OrderCard(PlayerQuests.Look(order) with { Status = status }, isOpen: true));
        Assert.Equal(waits, UiTest.Texts.Contains($"Counts from player level {order.start_requirements.user_level}"));
    }

    [Theory]
    [InlineData(2, "First win, paid at player level 3")]
    [InlineData(3, "First win, paid at Town Hall 2")]
    public void A_cellar_that_opens_early_names_what_the_quests_before_its_own_wait_for(int level, string title)
    {
        const int SecondDoor = 10202;
        Localization.Choose("eng");
        Localization.ReadXml();
        foreach (var (id, definition) in ContentFolder.Game.Quests)
            Vars.MetaQuestD.Add(id, definition);
        PlayerData.PlayerLevel = level;
        Assert.Equal(title, QuestConditions.Delay(Vars.MetaQuestD[SecondDoor], "under_first_win"));
    }

    /// <summary>Of all quests, only one is still to come.</summary>
    [Theory]
    [InlineData(10203, 3, 4, "The next quest begins at player level 4.")]
    [InlineData(10504, 4, 2, "The next quest begins with Town Hall 3.")]
    [InlineData(10167, 4, 2, "The next quest begins once a lab has this: Coffee")]
    [InlineData(10468, 4, 2, "The next quest follows from those that you have.")]
    [InlineData(0, 4, 2, "The story is told. An empty plinth still waits by the shore: Chocolate Lucy.")]
    public void Whoever_has_no_quest_hears_what_opens_the_next_one(int missing, int level, int hall, string words)
    {
        Localization.Choose("eng");
        Localization.ReadXml();
        foreach (var (id, definition) in ContentFolder.Game.Quests)
        {
            Vars.MetaQuestD.Add(id, definition);
            if (id != missing)
                GameEntityStorage.Instance.Add(new QuestItem(id, QuestRecords.CollectedAmount));
        }
        PlayerData.PlayerLevel = level;
        GameEntityStorage.Instance.Add(new BuildingItem(BuildingIds.Headquarters, hall));
        GameEntityStorage.Instance.Add(new BuildingItem(1005, 2));
        PlayerQuests.Refresh();
        Assert.StartsWith(words, NextChapter.Find()!.Text);
    }
}
