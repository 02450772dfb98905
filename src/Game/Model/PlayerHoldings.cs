using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Zurazar;

namespace Velmor.Model;

/// <summary>The signed-in player's holdings at this moment, for the rules that the server decides by.</summary>
public sealed class PlayerHoldings : IHoldings
{
    private PlayerHoldings() { }

    public static PlayerHoldings Now { get; } = new();

    public int Amount(int id) => id == EntityIds.PlayerLevel ? PlayerData.PlayerLevel
        : EntityKinds.Of(id) == ItemTypeE.SKILL ? PlayerData.LevelOfSkill(id)
        : PlayerData.GetValueForID(id);

    public long AmountOf(params ReadOnlySpan<ItemTypeE> kinds) => GameEntityStorage.Instance.SumOf(kinds);
}
