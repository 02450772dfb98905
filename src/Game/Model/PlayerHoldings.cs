using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Zurazar;

namespace Velmor.Model;

/// <summary>The signed-in player's holdings at this moment, for the rules that the server decides by.</summary>
public sealed class PlayerHoldings : IHoldings
{
    private PlayerHoldings() { }

    public static PlayerHoldings Now { get; } = new();

    public int Amount(int id) => id == EntityIds.PlayerLevel ? PlayerData.PlayerLevel : EntityKinds.Of(id) switch
    {
        ItemTypeE.SKILL => PlayerData.LevelOfSkill(id),
        ItemTypeE.RECIPE => GameEntityStorage.Instance.Get(id) is null ? 0 : 1,
        _ => PlayerData.GetValueForID(id),
    };

    public long AmountOf(params ReadOnlySpan<ItemTypeE> kinds) => GameEntityStorage.Instance.SumOf(kinds);
}
