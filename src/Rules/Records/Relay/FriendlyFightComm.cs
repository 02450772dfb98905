namespace Velmor.Rules.Records;

/// <summary>How one of two friends stands in the room where they wait for their fight.</summary>
public sealed class FriendlyFightComm
{
    public int playerId { get; set; }
    public string playerName { get; set; } = "";
    public bool ready { get; set; }
    public int avatarId { get; set; }

    /// <summary>The fight's room, once both are to go there.</summary>
    public string room { get; set; } = "";
}
