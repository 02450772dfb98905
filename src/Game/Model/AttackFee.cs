using Velmor.Engine;
using Velmor.Net;
using Velmor.Rules.Fight;
using Velmor.Rules.World;
using Zurazar;

namespace Velmor.Model;

/// <summary>The soup for an attack on the world map. Whoever was kept from the fight he has paid for does not pay again.</summary>
internal static class AttackFee
{
    private const string Key = "map_attack_fee";

    /// <summary>The fight that the player prepares for is one of the map's own; another player's ship is no part of it.</summary>
    public static bool IsDue =>
        FightLaunch.Current is { Decided: null, Type: FightTypeEnum.AttackOnShip or FightTypeEnum.MonsterFight or FightTypeEnum.MonsterLava };

    /// <summary>The player has soup for an attack, or may have paid for one that never began: the server knows.</summary>
    public static bool IsAtHand => PlayerData.GetValueForID(KingSoup.Id) >= KingSoup.ToAttack || StoredSettings.GetText(Key).Length > 0;

    /// <summary>Null when nobody knows whether it is paid.</summary>
    public static async Task<bool?> Pay()
    {
        if (StoredSettings.GetText(Key).Length == 0)
        {
            StoredSettings.Set(Key, Guid.NewGuid().ToString("N"));
            // A game that falls right after the payment must know its name.
            StoredSettings.Flush();
        }
        string? answer = await HttpClient.SpendItem(KingSoup.Id, KingSoup.ToAttack, StoredSettings.GetText(Key));
        if (!answer.IsJudged())
            return null;
        // What was refused once would be refused for ever under this name.
        if (answer.IsRefusal())
            Use();
        return !answer.IsRefusal();
    }

    /// <summary>The fight has begun.</summary>
    public static void Use() => StoredSettings.Delete(Key);
}
