using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Records;

namespace Velmor.Social;

/// <summary>
/// Where two friends meet who have each named a room, by a challenge, a link or a yes: both take the one that sorts first,
/// or each would wait in the other's.
/// </summary>
public static class CommonRoom
{
    /// <summary>The room to which the player has last challenged each friend, by his code.</summary>
    private static readonly Dictionary<string, string> s_called = [];

    static CommonRoom() => GameLoop.OnReset(s_called.Clear);

    /// <summary>The room of a new challenge.</summary>
    /// <param name="room">Where the player sits already, for one more round.</param>
    public static string Call(string friendCode, string? room) => s_called[friendCode] = room ?? Guid.NewGuid().ToString();

    /// <summary>The challenge, in the room where it will be fought. Whoever asks for one more round sits in the last room already.</summary>
    public static InvitesData Of(InvitesData challenge) =>
        s_called.TryGetValue(challenge.friend_id, out string? own) && challenge.room != Vars.json_room
            ? challenge with { room = Of(own, challenge.room) }
            : challenge;

    public static string Of(string own, string his) => string.CompareOrdinal(own, his) < 0 ? own : his;
}
