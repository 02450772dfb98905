using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>
/// The player's word on how his last fight with somebody else ended. It is kept until the server has heard it, which comes before
/// the next such fight: so it is clear which one is meant.
/// </summary>
internal static class MatchWord
{
    private const string Key = "lane_word";

    private static Task<bool> s_telling = Task.FromResult(false);

    static MatchWord() => GameLoop.OnReset(static () => s_telling = Task.FromResult(false));

    /// <returns>Whether the server has taken it.</returns>
    public static Task<bool> Tell(ulong points)
    {
        StoredSettings.Set(Key, $"{PlayerData.PlayerID} {points}");
        StoredSettings.Flush();
        return Repeat();
    }

    /// <summary>Says again what nobody has answered yet.</summary>
    public static Task<bool> Repeat() => s_telling.IsCompleted ? s_telling = Send() : s_telling;

    private static async Task<bool> Send()
    {
        if (StoredSettings.GetText(Key).Split(' ') is not [var player, var word] || player != $"{PlayerData.PlayerID}"
            || !ulong.TryParse(word, out ulong points))
            return false;
        if (await LaneCounters.Count(RPCMessageID.IncrementBattlePointsRequest, points) is not { } isTaken)
            return false;
        StoredSettings.Delete(Key);
        return isTaken;
    }
}
