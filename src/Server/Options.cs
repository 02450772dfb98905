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

    /// <summary>An address without its beginning leads nowhere, and whoever was sent there hears nothing of it.</summary>
    /// <returns>The complaint about an address that is none; null for one that can be reached.</returns>
    public static string? FaultInAddress(string option, string address, string example) =>
        Uri.TryCreate(address, UriKind.Absolute, out var parsed) && parsed is { Scheme: "http" or "https", Host.Length: > 0 }
            ? null
            : $"{option} {address} is no address: write it like {example}.";
}
