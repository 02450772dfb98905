using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Social;

/// <summary>The server hands over letters and calls until it has heard that they are here. Each of them is news once.</summary>
internal static class Receipts
{
    private static readonly HashSet<(int Player, long Id)> s_taken = [];

    static Receipts() => GameLoop.OnReset(s_taken.Clear);

    public static bool IsNew(long id) => s_taken.Add((PlayerData.PlayerID, id));
}
