using messages;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>Takes whoever comes next.</summary>
internal sealed class OpponentSearch(AuthorizationT authorization) : LobbyLine(authorization, messages.MatchType.Ranked)
{
    protected override void Enter() =>
        Send(RPCMessageID.MatchmakerMatchRequest, new MatchmakerMatchRequestT { Authorization = Authorization, Info = Info });

    protected override void Hear(byte[] packet)
    {
        // The one answer without a header.
        if (Serializer.Deserialize<MatchmakerMatchResponseT>(packet, out var found) && !string.IsNullOrEmpty(found.OpponentName))
            Meet(found);
    }
}
