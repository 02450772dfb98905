using messages;
using Velmor.Datagrams;

namespace Velmor.Server.LaneFight;

/// <summary>Somebody who looks for a person to fight.</summary>
internal sealed class LobbyVisitor(DatagramPeer peer)
{
    public DatagramPeer Peer { get; } = peer;

    /// <summary>0 until he has signed in.</summary>
    public int Player { get; set; }

    public string Name { get; set; } = "";

    /// <summary>What he shows of himself.</summary>
    public ExtraUserInfoT Info { get; set; } = new();

    /// <summary>Waits to be paired with the next who comes.</summary>
    public bool IsQueued { get; set; }

    /// <summary>Chooses his opponent himself, and is seen by those who do.</summary>
    public bool IsInLobby { get; set; }

    /// <summary>Whom he has challenged.</summary>
    public LobbyVisitor? Challenged { get; set; }

    /// <summary>Whom he fights: everything he says goes there.</summary>
    public LobbyVisitor? Opponent { get; set; }

    /// <summary>What the two will tell the end of.</summary>
    public LaneResults.Match? Match { get; set; }

    public MatchmakerLobbyUserInfoT Card => new() { Username = Name, Id = (ulong)Player, ExtraInfo = Info };
}
