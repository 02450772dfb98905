using System.Globalization;

namespace Velmor.Engine;

/// <summary>Small values that survive a restart: one flat key space for the whole game.</summary>
public static class StoredSettings
{
    private static readonly Dictionary<string, string> s_values = [];

    public static bool Has(string key) => s_values.ContainsKey(key);

    public static int GetInt(string key, int fallback = 0)
        => s_values.TryGetValue(key, out var text) && int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public static float GetFloat(string key, float fallback = 0)
        => s_values.TryGetValue(key, out var text) && float.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public static string GetText(string key, string fallback = "") => s_values.GetValueOrDefault(key, fallback);

    public static void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public static void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void Set(string key, string value) => s_values[key] = value;

    public static void Delete(string key) => s_values.Remove(key);

    public static void DeleteAll() => s_values.Clear();
}
