using messages;
using Velmor.Datagrams;
using Velmor.Server.Storage;

namespace Velmor.Server.LaneFight;

/// <summary>Somebody who looks for a person to fight.</summary>
internal sealed class LobbyVisitor(DatagramPeer peer, TimeProvider clock)
{
    /// <summary>Bytes that may come at once, and in a second: a fight needs a tenth of it.</summary>
    private const int Burst = 1 << 19, ASecond = 1 << 17;

    /// <summary>What a message costs beside its own bytes.</summary>
    private const int LeastCost = 200;

    private double _mayStillSay = Burst;
    private long _spoke = clock.GetTimestamp();

    public DatagramPeer Peer { get; } = peer;

    /// <summary>Grows with everybody who comes.</summary>
    public required int Number { get; init; }

    /// <summary>His line ends with it.</summary>
    public Session? Session { get; set; }

    /// <summary>0 until he has signed in.</summary>
    public int Player { get; set; }

    public string Name { get; set; } = "";

    /// <summary>His session is being looked up.</summary>
    public bool IsSigningIn { get; set; }

    /// <summary>What he shows of himself.</summary>
    public ExtraUserInfoT Info { get; set; } = new();

    /// <summary>How far he has trained his units, by the server's own books: who fights him must know.</summary>
    public List<UnitLevelT> Units { get; set; } = [];

    /// <summary>Waits to be paired with the next who comes.</summary>
    public bool IsQueued { get; set; }

    /// <summary>Chooses his opponent himself, and is seen by those who do.</summary>
    public bool IsInLobby { get; set; }

    /// <summary>
    /// Whoever has challenged him and has no answer yet, the newest last. His game asks him about the newest first, so that
    /// one also gets the next answer.
    /// </summary>
    public List<LobbyVisitor> Challengers { get; } = [];

    /// <summary>Whom he fights: everything he says goes there.</summary>
    public LobbyVisitor? Opponent { get; set; }

    /// <summary>He has said something to his opponent.</summary>
    public bool HasCome { get; set; }

    /// <summary>What the two will tell the end of.</summary>
    public LaneResults.Match? Match { get; set; }

    /// <returns>False for somebody who says more than any fight has to tell.</returns>
    public bool MaySay(int length)
    {
        long now = clock.GetTimestamp();
        _mayStillSay = Math.Min(Burst, _mayStillSay + clock.GetElapsedTime(_spoke, now).TotalSeconds * ASecond) - length - LeastCost;
        _spoke = now;
        return _mayStillSay >= 0;
    }

    public MatchmakerLobbyUserInfoT Card => new() { Username = Name, Id = (ulong)Player, ExtraInfo = Info };
}
