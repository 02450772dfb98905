using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Everything that the player has taken on. The list may be long; only what shows has widgets.</summary>
internal sealed class QuestPanel : Panel
{
    private readonly ListView<LiveQuest, QuestItemInList> _cards = new(QuestItemInList.RowHeight, static (card, quest) => card.SetCard(quest)) { Gap = 10 };
    private readonly Label _none = new(Vars.read_lok("task_0_text_finish"), Theme.Heading) { TextAlign = Align.Center, Margin = (0, 80, 0, 0) };

    public QuestPanel() : base(Vars.read_lok("txtQuests"))
    {
        (Width, Height) = (800, 590);
        Add(_none);
        Add(_cards);
        CreateQuestPanelCards();
        if (_cards.Items.ToList().FindIndex(static quest => quest.IsDone) is > 0 and var waiting)
            _cards.GoTo(waiting);
        Add(new Ticker(CreateQuestPanelCards));
        if (QuestControllerNew.controller is { } quests)
            quests.objQuestPanel = this;
    }

    /// <summary>Lists the quests as they stand now.</summary>
    private void CreateQuestPanelCards()
    {
        LiveQuest[] quests = [.. QuestChoice.ForPanel(PlayerQuests.All, QuestChoice.Hall)];
        if (quests.SequenceEqual(_cards.Items))
            return;
        _cards.Items = quests;
        _none.Active = quests.Length == 0;
    }
}
