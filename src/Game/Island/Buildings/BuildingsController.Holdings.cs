using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Island;

/// <summary>What the header and the stores show of the player's holdings.</summary>
public sealed partial class BuildingsController
{
    /// <summary>Gold, rubies, level or experience may have changed: whoever shows them reads them anew.</summary>
    public event Action? HoldingsChanged;

    /// <summary>The used space of the main storage.</summary>
    public long StorageBalanceMainStorage => Store.Held(BuildingIds.MainStorage);

    public int PlayerLvl => PlayerData.ShownLevel;

    public int CurrentXpForLvl => PlayerData.Experience;

    private void TellHoldings(string source) => HoldingsChanged?.Invoke();
}
