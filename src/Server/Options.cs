namespace Velmor.Server;

/// <summary>The options that a program is started with.</summary>
public static class Options
{
    /// <summary>What nobody reads would do nothing, and whoever has misspelt an option would play with other data than he thinks.</summary>
    /// <returns>The complaint about the first unknown option; null when all are known.</returns>
    public static string? FaultIn(string[] args, params string[] known) =>
        args.Where(static arg => arg.StartsWith("--")).Select(static arg => arg.Split('=')[0]).FirstOrDefault(option => !known.Contains(option)) is { } unknown
            ? $"There is no option {unknown}. There are {string.Join(", ", known)}."
            : null;
}
