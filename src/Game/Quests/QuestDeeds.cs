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
    private const int Mill = 1006;

    private BuildingsController? _island;

    protected override void OnStarted()
    {
        _island = BuildingsController.bcc;
        if (_island is not null)
            _island.Ordered += CheckProgress;
    }

    protected override void OnDestroyed()
    {
        if (_island is not null)
            _island.Ordered -= CheckProgress;
    }

    /// <summary>Something was ordered: quests that ask for it are in progress.</summary>
    private static async Task CheckProgress(int entity)
    {
        foreach (var quest in PlayerQuests.All.Where(quest => quest.Subject == entity && PlayerQuests.StatusOf(quest.Id) == QuestStatusE.active))
            await HttpClient.QuestProgress(quest.Id, PlayerQuests.Begin(quest));
        if (entity == Mill && PlayerData.GetValueForID(Vars.TokenBuildSecondMill) < 1 && BuildingsController.spawnedBuildings.Count(static building => building.Id == Mill) > 1)
            await QuestControllerNew.BuyToken(Vars.TokenBuildSecondMill);
    }
}
