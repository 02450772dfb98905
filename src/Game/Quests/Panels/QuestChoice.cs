using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Quests;

/// <summary>Decides which quests a screen shows, and in which order.</summary>
internal static class QuestChoice
{
    /// <summary>During the first lessons the way shows itself: there is no button to ask by.</summary>
    public static bool IsBeginner => PlayerQuests.StatusOf(QuestIds.FirstVictory) != QuestStatusE.collected;

    /// <summary>The player is no newcomer any more, and gets several quests to choose from.</summary>
    public static bool IsList => PlayerQuests.StatusOf(QuestIds.QuestList) == QuestStatusE.collected;

    /// <summary>The town hall's finished levels. At sea, where no building stands, the record tells them.</summary>
    public static int Hall => BuildingsController.spawnedBuildings.FirstOrDefault(static building => building.Id == BuildingIds.Headquarters)?.FinishedLevels
        ?? PlayerData.GetValueForID(BuildingIds.Headquarters);

    /// <summary>
    /// The quests that call from the home screen: what waits to be collected, then what runs. A newcomer is told one
    /// thing at a time.
    /// </summary>
    /// <param name="hall">The town hall's finished levels.</param>
    /// <param name="makesSense">Whether a running quest can be followed right now.</param>
    public static IEnumerable<LiveQuest> ForHome(IEnumerable<LiveQuest> all, int hall, Func<LiveQuest, bool> makesSense)
    {
        var open = all.Where(static quest => !quest.Definition.silent).OrderBy(static quest => quest.Order).ToArray();
        return
        [
            .. open.Where(static quest => quest.IsDone && !quest.Definition.auto_complete),
            .. open.Where(quest => quest.IsRunning && quest.Definition.hq_requirement <= hall && makesSense(quest)),
        ];
    }

    /// <summary>The one that a newcomer is told of. Where the finger points, the words beside it say why.</summary>
    /// <param name="quests">Those for the home screen.</param>
    /// <param name="led">The finger shows the way to this one; 0 while it rests.</param>
    /// <param name="ledLast">Stays then: another one's "Go" must not slip under a pointer that is on its way.</param>
    public static LiveQuest? ForHint(IReadOnlyCollection<LiveQuest> quests, int led, int ledLast) =>
        quests.FirstOrDefault(quest => quest.IsDone || quest.Id == led) ?? quests.FirstOrDefault(quest => quest.Id == ledLast) ?? quests.FirstOrDefault();

    /// <summary>The player's quests, also those for which the town hall lacks one level.</summary>
    public static IEnumerable<LiveQuest> ForPanel(IEnumerable<LiveQuest> all, int hall) =>
        all.Where(quest => (quest.IsRunning || quest.IsDone)
            && quest.Definition is { is_order: false, silent: false, auto_complete: false } && quest.Definition.hq_requirement <= hall + 1)
            .OrderBy(static quest => quest.Order).ThenBy(static quest => quest.Id);

    /// <summary>All orders, one after another as they open.</summary>
    public static IEnumerable<LiveQuest> ForBoard(IEnumerable<LiveQuest> all) =>
        all.Where(static quest => quest.Definition.is_order).OrderBy(static quest => quest.Order);
}
