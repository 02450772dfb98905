using Velmor.Engine.Scenes;
using Velmor.Startup;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>
/// Whether the port of lane fights can be reached. It is another one than the rest of the game needs, so somebody may have
/// forgotten to open it.
/// </summary>
internal static class LaneReach
{
    private const double Patience = 4, Pause = 0.05;

    private static Task<bool> s_test = Task.FromResult(false);

    static LaneReach() => GameLoop.OnReset(static () => s_test = Task.FromResult(false));

    public static Task<bool> Test() => s_test.IsCompleted ? s_test = Try() : s_test;

    private static async Task<bool> Try()
    {
        if (EmbeddedServer.IsUsed)
            return true;
        using var line = new OpponentSearch(MessageClient.Authorization, "");
        if (!await line.Start())
            return false;
        for (double end = Time.RealNow + Patience; !line.IsConnected && Time.RealNow < end; await Time.RealDelay(Pause))
            line.Advance();
        return line.IsConnected;
    }
}
