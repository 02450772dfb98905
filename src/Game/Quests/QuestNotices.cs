using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Quests;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Tells once of each quest that is done and waits to be collected.</summary>
/// <param name="isHome">Elsewhere only those are told that the player had not begun: whoever is at work on one knows.</param>
internal sealed class QuestNotices(bool isHome) : Component
{
    /// <summary>Whoever comes home from a fight need not hear it again.</summary>
    private static readonly HashSet<int> s_told = [];

    static QuestNotices() => GameLoop.OnReset(s_told.Clear);

    protected override void OnCreated() => PlayerData.Applied += Tell;

    protected override void OnStarted() => Tell("Init");

    protected override void OnDestroyed() => PlayerData.Applied -= Tell;

    /// <summary>A special quest is about none of the things that it counts by.</summary>
    private static int PictureOf(LiveQuest quest) => quest.Definition.type == nameof(QuestTypeE.special) ? 0 : quest.Subject;

    private void Tell(string source)
    {
        PlayerQuests.Refresh();
        foreach (var quest in PlayerQuests.All.Where(static quest => quest.IsDone && !QuestControllerNew.CollectsItself(quest.Definition)))
        {
            if (s_told.Add(quest.Id) && (isHome || !PlayerQuests.HasBegun(quest.Id)))
                UIController.uic?.InfofinishOn(Vars.read_lok("txtQuestCompleted"), Vars.read_lok($"task_{quest.Id}_text_finish"), PictureOf(quest),
                    isStillNews: () => PlayerQuests.StatusOf(quest.Id) == QuestStatusE.done);
        }
    }
}
