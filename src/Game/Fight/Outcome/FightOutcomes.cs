using System.Text.Json;
using Velmor.Engine;
using Velmor.Model;
using Velmor.Rules;

namespace Velmor.Fight;

/// <summary>Fights that have not been brought home completely; they are on the disk before anything else happens.</summary>
internal static class FightOutcomes
{
    private const string Key = "fight_outcomes";

    /// <summary>Those of the player who is signed in, oldest first.</summary>
    public static List<FightOutcome> Own => [.. Read().Where(outcome => outcome.Player == PlayerData.PlayerID)];

    public static void Add(FightOutcome outcome) => Write([.. Read(), outcome]);

    /// <summary>Replaces the record of the same fight.</summary>
    public static void Update(FightOutcome outcome) => Write([.. Read().Select(old => old.Id == outcome.Id ? outcome : old)]);

    /// <summary>False: it was gone already.</summary>
    public static bool Remove(FightOutcome outcome)
    {
        var all = Read();
        FightOutcome[] left = [.. all.Where(old => old.Id != outcome.Id)];
        if (left.Length == all.Length)
            return false;
        Write(left);
        return true;
    }

    private static FightOutcome[] Read()
    {
        try
        {
            return StoredSettings.GetText(Key) is { Length: > 0 } text ? GameJson.Read<FightOutcome[]>(text) : [];
        }
        catch (JsonException error)
        {
            Log.Error(error, Key);
            return [];
        }
    }

    private static void Write(FightOutcome[] outcomes)
    {
        StoredSettings.Set(Key, GameJson.Write(outcomes));
        StoredSettings.Flush();
    }
}
