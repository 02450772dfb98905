using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Zurazar;

namespace Velmor.Quests;

/// <summary>Tells the server of deeds on the island that bring a quest closer to its end but show in no amount.</summary>
internal sealed class QuestDeeds : Component
{
    private BuildingsController? _island;

    protected override void OnStarted()
    {
        PlayerData.Applied += SeeMills;
        _island = BuildingsController.bcc;
        if (_island is not null)
            _island.Ordered += CheckProgress;
    }

    protected override void OnDestroyed()
    {
        PlayerData.Applied -= SeeMills;
        if (_island is not null)
            _island.Ordered -= CheckProgress;
    }

    /// <summary>Something was ordered: quests that ask for it are in progress.</summary>
    private static async Task CheckProgress(int entity)
    {
        foreach (var quest in PlayerQuests.All.Where(quest =>
            QuestSubjects.AsksFor(quest.Definition, entity) && PlayerQuests.StatusOf(quest.Id) == QuestStatusE.active))
            await HttpClient.QuestProgress(quest.Id, PlayerQuests.Begin(quest));
    }

    /// <summary>Looked at with each record: a connection that fails once must not end the quest for good.</summary>
    private static void SeeMills(string source)
    {
        if (PlayerData.GetValueForID(TokenIds.TokenBuildSecondMill) < 1
            && BuildingsController.spawnedBuildings.Count(static building => building.Id == BuildingIds.Mill) > 1)
            QuestControllerNew.BuyToken(TokenIds.TokenBuildSecondMill).LogFailure();
    }
}
