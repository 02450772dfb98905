using messages;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>Takes whoever comes next.</summary>
/// <param name="name">The player's own.</param>
internal sealed class OpponentSearch(AuthorizationT authorization, string name) : LobbyLine(authorization, messages.MatchType.Ranked)
{
    protected override void Enter() =>
        Send(RPCMessageID.MatchmakerMatchRequest, new MatchmakerMatchRequestT { Authorization = Authorization, Info = Info });

    protected override void Hear(byte[] packet)
    {
        if (Read(packet, name) is { } found)
            Meet(found);
    }

    /// <summary>The one answer without a header. Null for what is none, or would let the player fight himself.</summary>
    internal static MatchmakerMatchResponseT? Read(byte[] packet, string ownName) =>
        Serializer.Deserialize<MatchmakerMatchResponseT>(packet, out var found)
            && !string.IsNullOrEmpty(found.OpponentName) && found.OpponentName != ownName ? found : null;
}
