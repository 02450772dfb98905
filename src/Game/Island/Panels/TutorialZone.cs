using Velmor.Model;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Island;

/// <summary>The home plots that a beginner fills one after another, as the first quests ask for it.</summary>
internal static class TutorialZone
{
    private const int Last = 5011, Done = 4, Shown = 7;

    /// <summary>The building that each of the first building quests brings.</summary>
    private static readonly Dictionary<int, int> s_buildings = new()
    {
        [QuestIds.Welcome] = 1004,
        [10002] = 1005,
        [QuestIds.FirstVictory] = 1009,
        [10005] = BuildingIds.Mill,
        [QuestIds.FirstRecruits] = 1007,
    };

    /// <summary>Whether a slot may offer a building: in this zone, no second one of a kind before the first fights.</summary>
    public static bool Offers(int location, int building)
    {
        if (location is < SlotIds.FirstHomePlot or > Last)
            return true;
        var storage = GameEntityStorage.Instance;
        if (storage.Get<FightItem>().Count > 1 || s_buildings.Keys.All(quest => storage.Get(quest) is not null))
            return true;
        int asked = s_buildings.FirstOrDefault(pair => pair.Value == building).Key;
        return storage.Get(asked) is not QuestItem { Amount: Done or Shown } || PlayerData.GetValueForID(building) == 0;
    }
}
