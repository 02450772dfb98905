using Velmor.Engine.Scenes;

namespace Velmor.Social;

/// <summary>Friends who were challenged and have not said a word yet.</summary>
internal static class OpenChallenges
{
    /// <summary>The server keeps a challenge for three minutes, and an answer has to travel as well.</summary>
    private const double Patience = 200;

    private static readonly Dictionary<string, (string Name, double Until)> s_waiting = [];

    /// <summary>All that had been said by then is known here.</summary>
    private static double s_heardUntil;

    static OpenChallenges() => GameLoop.OnReset(() =>
    {
        s_waiting.Clear();
        s_heardUntil = 0;
    });

    public static void Add(string friendCode, string name) => s_waiting[friendCode] = (name, Time.RealNow + Patience);

    public static void Hear(string friendCode) => s_waiting.Remove(friendCode);

    /// <summary>The player has been elsewhere, and answers may have waited for him.</summary>
    public static void HaveHeardUntil(double time) => s_heardUntil = time;

    /// <summary>Somebody who will no longer answer, once.</summary>
    public static string? TakeSilent()
    {
        foreach (var (code, (name, until)) in s_waiting)
        {
            if (s_heardUntil < until)
                continue;
            s_waiting.Remove(code);
            return name;
        }
        return null;
    }
}
