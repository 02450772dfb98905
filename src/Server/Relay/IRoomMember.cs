namespace Velmor.Server.Relay;

/// <summary>Somebody in a room: a player, or a part of the server itself.</summary>
public interface IRoomMember
{
    /// <summary>A player's is the player's id.</summary>
    string Nickname { get; }

    /// <summary>He has gone without a word: what he was told in his last seconds here, he may not have heard.</summary>
    bool HasFallenSilent => false;

    /// <summary>Takes a message without making the room wait.</summary>
    /// <param name="id">The same for a message that was sent again.</param>
    void Receive(Room room, IRoomMember sender, string text, string? id);

    /// <summary>Tells the master of a room that somebody has come in; it must not make the room wait.</summary>
    void Joined(IRoomMember member)
    {
    }

    /// <summary>Tells the master of a room that somebody has left; it must not make the room wait.</summary>
    void Left(IRoomMember member)
    {
    }
}
