using System.Text.Json;
using Velmor.Engine;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Fight;

namespace Velmor.World;

/// <summary>The pirates' troops. They stay the same for a whole visit, however often the player tries.</summary>
public static class PirateDeck
{
    private const string UnitsKey = "PirateAttackUnits", LevelsKey = "PirateAttackUnitsLevels";

    public static List<(int Kind, int Level)> Get()
    {
        var (units, levels) = (Read(UnitsKey), Read(LevelsKey));
        if (units.Length == 0 || units.Length != levels.Length)
        {
            var deck = BotDeck.DrawFor(PlayerData.PlayerLevel, new((ulong)Random.Shared.NextInt64()));
            (units, levels) = ([.. deck.Select(static unit => unit.Kind)], [.. deck.Select(static unit => unit.Level)]);
            StoredSettings.Set(UnitsKey, GameJson.Write(units));
            StoredSettings.Set(LevelsKey, GameJson.Write(levels));
        }
        return [.. units.Zip(levels)];
    }

    /// <summary>Other pirates come next time.</summary>
    public static void Clear()
    {
        StoredSettings.Delete(UnitsKey);
        StoredSettings.Delete(LevelsKey);
    }

    private static int[] Read(string key)
    {
        try
        {
            return GameJson.Read<int[]>(StoredSettings.GetText(key, "[]"));
        }
        catch (JsonException)
        {
            return [];
        }
    }
}
