using System.Globalization;
using Velmor.Engine;

namespace Velmor.Model;

/// <summary>Whether the server still accepts this client.</summary>
public static partial class Vars
{
    private static string? s_responseVersionString;

    /// <summary>The version that the server asks for, once this client is too old.</summary>
    public static string requieredVersion { get; private set; } = "";

    /// <summary>This client is too old; sign-in stops.</summary>
    public static bool wrongVersion { get; private set; }

    /// <summary>The server's last version text, "name:1.2.65" or "name:1.2.65;more". Setting it checks this client.</summary>
    public static string? ResponseVersionString
    {
        get => s_responseVersionString;
        set
        {
            s_responseVersionString = value;
            CompareVersion();
        }
    }

    public static void CompareVersion()
    {
        if (s_responseVersionString is not { Length: > 3 } text || ServerVersion(text) is not { } required)
            return;
        if (wrongVersion || VersionNumberConverted(true, currentGameVersion) >= VersionNumberConverted(false, text))
            return;

        requieredVersion = required;
        wrongVersion = true;
        Log.Error("VERSIONNNNNNNN");
        Log.Info($"ResponseVersionString: {text}");
        Log.Info($"currentGameVersion: {currentGameVersion}");
    }

    /// <summary>A version as one comparable number; what is no number counts as 0.</summary>
    public static int VersionNumberConverted(bool isLocal, string text)
    {
        int sum = 0;
        int weight = 1_000_000;
        foreach (string part in ((isLocal ? text : ServerVersion(text)) ?? "").Split('.'))
        {
            sum += weight * (int.TryParse(part, CultureInfo.InvariantCulture, out int number) ? number : 0);
            weight /= 100;
        }
        return sum;
    }

    private static string? ServerVersion(string text) => text.Split(';')[0].Split(':') is [_, var version, ..] ? version : null;

    private static void ResetVersion()
    {
        requieredVersion = "";
        wrongVersion = false;
        s_responseVersionString = null;
    }
}
