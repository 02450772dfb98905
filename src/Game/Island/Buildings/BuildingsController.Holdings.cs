using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Zurazar;

namespace Velmor.Island;

/// <summary>What the header and the stores show of the player's holdings.</summary>
public sealed partial class BuildingsController
{
    /// <summary>Techs and units' levels that the player's own record did not have yet when the server agreed to them.</summary>
    private readonly Dictionary<int, int> _learned = [];

    /// <summary>Gold, rubies, level or experience may have changed: whoever shows them reads them anew.</summary>
    public event Action? HoldingsChanged;

    /// <summary>The used space of the main storage.</summary>
    public long StorageBalanceMainStorage => Store.Held(BuildingIds.MainStorage);

    public int PlayerLvl => PlayerData.ShownLevel;

    public int CurrentXpForLvl => PlayerData.Experience;

    /// <summary>
    /// Of two records the building's comes first, the player's own after it. Until then, what the player has just learned would be
    /// offered to him again, and missing where something else needs it.
    /// </summary>
    internal void Learn(int tech, int level)
    {
        _learned[tech] = level;
        HoldLearned();
    }

    /// <summary>Takes over a building as an answer has it. What is finished there is the player's at once.</summary>
    private void TakeAnswer(BulkBuilding record)
    {
        int tech = _onSlots.GetValueOrDefault(record.location)?.CurrentTech ?? 0;
        Place(record);
        var building = _onSlots[record.location];
        if (building.FinishedLevels > 0)
            PlayerData.AddBuilding(building.Id, building.FinishedLevels);
        if (tech != 0 && building.CurrentTech == 0)
            Learn(tech, BuildingRules.ResearchLevel);
    }

    private void HoldLearned()
    {
        foreach (var (tech, level) in _learned.Where(static learned => PlayerData.GetValueForID(learned.Key) < learned.Value))
            GameEntityStorage.Instance.Add(new TechItem(tech, level));
    }

    private void TellHoldings(string source)
    {
        // On a slow line, this record may be older than the last answer.
        HoldLearned();
        HoldingsChanged?.Invoke();
    }
}
