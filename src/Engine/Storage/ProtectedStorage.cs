namespace Velmor.Engine;

/// <summary>Secrets (tokens, sign-in codes): never in the settings, never in a log.</summary>
public static class ProtectedStorage
{
    private static readonly Dictionary<string, string> s_values = [];

    public static string? Get(string name) => s_values.GetValueOrDefault(name);

    public static void Set(string name, string value) => s_values[name] = value;

    public static void Delete(string name) => s_values.Remove(name);
}
