namespace Velmor.Server;

/// <summary>The options that a program is started with.</summary>
public static class Options
{
    /// <summary>The only one that stands alone; all others have a value behind them.</summary>
    public const string Development = "--development";

    /// <summary>What nobody reads would do nothing, and whoever has misspelt an option would play with other data than he thinks.</summary>
    /// <returns>The complaint about the first option that is unknown or has no value; null when all are fine.</returns>
    public static string? FaultIn(string[] args, params string[] known)
    {
        for (int i = 0; i < args.Length; i++)
        {
            string option = args[i].Split('=')[0];
            if (!option.StartsWith("--"))
                continue;
            if (!known.Contains(option))
                return $"There is no option {option}. There are {string.Join(", ", known)}.";
            if (option == args[i] && option != Development && (i + 1 == args.Length || args[i + 1].StartsWith("--")))
                return $"{option} says nothing: its value is missing.";
        }
        return null;
    }

    /// <summary>What stands behind an option; null where it is not given.</summary>
    public static string? ValueOf(string[] args, string option)
    {
        int at = Array.FindIndex(args, arg => arg == option || arg.StartsWith(option + "="));
        return at < 0 ? null : args[at].Length > option.Length ? args[at][(option.Length + 1)..] : args.ElementAtOrDefault(at + 1);
    }

    /// <summary>An address without its beginning leads nowhere, and whoever was sent there hears nothing of it.</summary>
    /// <returns>The complaint about an address that is none; null for one that can be reached.</returns>
    public static string? FaultInAddress(string option, string address, string example) =>
        Uri.TryCreate(address, UriKind.Absolute, out var parsed) && parsed is { Scheme: "http" or "https", Host.Length: > 0 }
            ? null
            : $"{option} {address} is no address: write it like {example}.";
}
