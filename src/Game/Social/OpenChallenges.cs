using Velmor.Engine.Scenes;

namespace Velmor.Social;

/// <summary>Friends who were challenged and have not said a word yet.</summary>
internal static class OpenChallenges
{
    /// <summary>The server keeps a challenge for three minutes, and an answer has to travel as well.</summary>
    private const double Patience = 200;

    private static readonly Dictionary<string, (string Name, double Until)> s_waiting = [];

    static OpenChallenges() => GameLoop.OnReset(s_waiting.Clear);

    public static void Add(string friendCode, string name) => s_waiting[friendCode] = (name, Time.RealNow + Patience);

    public static void Hear(string friendCode) => s_waiting.Remove(friendCode);

    /// <summary>Somebody who will no longer answer, once.</summary>
    public static string? TakeSilent()
    {
        foreach (var (code, (name, until)) in s_waiting)
        {
            if (Time.RealNow < until)
                continue;
            s_waiting.Remove(code);
            return name;
        }
        return null;
    }
}
