using Velmor.Rules.Fight;
using Velmor.Rules.World;

namespace Velmor.Model;

/// <summary>The soup for an attack on the world map. Whoever was kept from the fight he has paid for does not pay again.</summary>
internal static class AttackFee
{
    private static readonly LastingFee s_fee = new("map_attack_fee", KingSoup.ToAttack);

    /// <summary>The fight that the player prepares for is one of the map's own; another player's ship is no part of it.</summary>
    public static bool IsDue =>
        FightLaunch.Current is { Decided: null, Type: FightTypeEnum.AttackOnShip or FightTypeEnum.MonsterFight or FightTypeEnum.MonsterLava };

    /// <summary>The player has soup for an attack, or may have paid for one that never began.</summary>
    public static bool IsAtHand => s_fee.IsAtHand;

    /// <summary>Null when nobody knows whether it is paid.</summary>
    public static Task<bool?> Pay() => s_fee.Pay();

    /// <summary>The fight has begun.</summary>
    public static void Use() => s_fee.Use();
}
