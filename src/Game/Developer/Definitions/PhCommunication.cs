using System.Net.Http;
using System.Text.Json;
using Velmor.Engine;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Definitions;

namespace pvp;

/// <summary>
/// Downloads units and spells as whoever hosts fights would: from a definitions server of its own choice, beside the
/// game's own way to its server. What was loaded stays for the whole run.
/// </summary>
public static class PhCommunication
{
    private const string Units = "api/public/items?type=Unit", Spells = "api/public/items?type=Spell";

    private static readonly HttpClient s_web = new() { Timeout = TimeSpan.FromSeconds(10) };
    private static readonly Dictionary<int, Unit_Conf> s_units = [];
    private static readonly Dictionary<int, Spell_Conf> s_spells = [];

    public static string Hostname => ServiceAddresses.Definitions.TrimEnd('/') + "/";

    public static Unit_Conf? GetUnitData(int id) => s_units.GetValueOrDefault(id);

    public static Spell_Conf? GetSpellData(int id) => s_spells.GetValueOrDefault(id);

    /// <summary>Loads both kinds or, when one cannot be had, neither.</summary>
    /// <exception cref="HttpRequestException">There is no answer, or none that helps.</exception>
    /// <exception cref="JsonException">The answer is no list of items.</exception>
    public static async Task GiveMeMeta()
    {
        var units = await Get<Unit_Conf>(Units);
        var spells = await Get<Spell_Conf>(Spells);
        foreach (var (id, unit) in units)
            s_units.TryAdd(id, unit);
        foreach (var (id, spell) in spells)
            s_spells.TryAdd(id, spell);
    }

    /// <summary>Loads the definitions and tells where they are others than those that the game itself plays with.</summary>
    internal static async Task<string> Compare()
    {
        try
        {
            await GiveMeMeta();
        }
        catch (Exception error) when (error is HttpRequestException or JsonException or OperationCanceledException)
        {
            Log.Error(error, Hostname);
            return $"{Hostname}: {error.Message}";
        }
        int[] others = [.. Others(s_units, Vars.MetaUnitsD), .. Others(s_spells, Vars.MetaSpellsD)];
        string listed = others.Length == 0 ? "none" : string.Join(", ", others);
        return $"{Hostname}\n{s_units.Count} units, {s_spells.Count} spells\nOther than in the game: {listed}";
    }

    private static IEnumerable<int> Others<T>(Dictionary<int, T> loaded, IReadOnlyDictionary<int, T> known) =>
        loaded.Where(entry => !known.TryGetValue(entry.Key, out var own) || GameJson.Write(own) != GameJson.Write(entry.Value))
            .Select(static entry => entry.Key);

    private static async Task<(int Id, T Definition)[]> Get<T>(string route)
    {
        string answer = await s_web.GetStringAsync(Hostname + route);
        return [.. GameJson.Read<ItemObject[]>(answer).Where(static item => item.meta is { ValueKind: JsonValueKind.Object })
            .Select(static item => (item.id, GameJson.Read<T>(item.meta!.Value)))];
    }
}
