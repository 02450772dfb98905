using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Island;

/// <summary>What the header and the stores show of the player's holdings.</summary>
public sealed partial class BuildingsController
{
    /// <summary>Gold, rubies, level or experience may have changed: whoever shows them reads them anew.</summary>
    public event Action? HoldingsChanged;

    /// <summary>The used space of the main storage.</summary>
    public int StorageBalanceMainStorage => Store.Held(EntityIds.MainStorage);

    /// <summary>The used space of the garrison.</summary>
    public int StorageBalanceGarrison => Store.Held(EntityIds.Garrison);

    /// <summary>The level that the player sees.</summary>
    public int PlayerLvl => Math.Max(1, PlayerData.PlayerLevel);

    public int CurrentXpForLvl => PlayerData.GetValueForID(EntityIds.Experience);

    /// <summary>The experience at which the next level starts; the present experience at the last level.</summary>
    public int XpForLvl => Vars.MetaLevelXpD.TryGetValue(PlayerLvl + 1, out int next) ? next : CurrentXpForLvl;

    /// <summary>How far the player has come from this level to the next, from 0 to 1; full at the last level.</summary>
    public float XpShare
    {
        get
        {
            int start = Vars.MetaLevelXpD.GetValueOrDefault(PlayerLvl), needed = XpForLvl - start;
            return Vars.MetaLevelXpD.ContainsKey(PlayerLvl + 1) && needed > 0
                ? Math.Clamp((CurrentXpForLvl - start) / (float)needed, 0, 1)
                : 1;
        }
    }

    public void SetRubies() => HoldingsChanged?.Invoke();

    public void SetGoldText() => HoldingsChanged?.Invoke();

    public void SetLevelAndXP() => HoldingsChanged?.Invoke();
}
