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
            string? value = option == args[i] ? args.ElementAtOrDefault(i + 1) : args[i][(option.Length + 1)..];
            if (option != Development && (string.IsNullOrWhiteSpace(value) || (option == args[i] && value.StartsWith("--"))))
                return $"{option} says nothing: its value is missing.";
        }
        return null;
    }

    /// <returns>The complaint about a word that no option has asked for, like the second half of a folder's name.</returns>
    public static string? FaultInWords(string[] args)
    {
        bool isExpected = false;
        foreach (string arg in args)
        {
            bool isOption = arg.StartsWith("--");
            if (!isOption && !isExpected)
                return $"{arg} belongs to no option. What has a blank in it needs quotation marks.";
            isExpected = isOption && arg != Development && !arg.Contains('=');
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
        Uri.TryCreate(address, UriKind.Absolute, out var parsed) && parsed is { Scheme: "http" or "https", Host.Length: > 0, Query: "", Fragment: "" }
            ? null
            : $"{option} {address} is no address: write it like {example}.";
}
