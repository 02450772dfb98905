using messages;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>Shows who else is in the lobby, and lets one challenge the other.</summary>
internal sealed class OpponentChoice(AuthorizationT authorization) : LobbyLine(authorization, messages.MatchType.Lobby)
{
    /// <summary>Whom the challenge was sent to or came from, for what his answer does not repeat.</summary>
    private MatchmakerLobbyUserInfoT? _other;

    /// <summary>Everybody who waits, this player included.</summary>
    public event Action<IReadOnlyList<MatchmakerLobbyUserInfoT>>? Listed;

    public event Action<MatchmakerLobbyUserInfoT>? Challenged;

    public void Refresh() => Send(RPCMessageID.RefreshLobbyUsers, new RefreshLobbyUsersT());

    public void Challenge(MatchmakerLobbyUserInfoT user)
    {
        _other = user;
        Send(RPCMessageID.MatchmakerLobbyMatchRequest, new MatchmakerLobbyMatchRequestT
        {
            User = new() { Id = user.Id, Username = user.Username, ExtraInfo = Info },
        });
    }

    /// <param name="user">Who has challenged the player last and has no answer yet: the lobby takes it as his.</param>
    public void Reply(MatchmakerLobbyUserInfoT user, bool accepts)
    {
        if (accepts)
            _other = user;
        Send(RPCMessageID.MatchmakerLobbyConfirmationResponse, new MatchmakerLobbyConfirmationResponseT { Result = accepts });
    }

    protected override void Enter() =>
        Send(RPCMessageID.MatchmakerLobbyLoginRequest, new MatchmakerLobbyLoginRequestT { Authorization = Authorization, Info = Info });

    protected override void Hear(byte[] packet)
    {
        if (packet.Length < Serializer.HeaderSize)
            return;
        var payload = packet[Serializer.HeaderSize..];
        switch ((RPCMessageID)Serializer.Header(packet).Id)
        {
            case RPCMessageID.MatchmakerLobbyLoginResponse when Serializer.Deserialize<MatchmakerLobbyLoginResponseT>(payload, out var login) && login.Result:
                Refresh();
                break;
            case RPCMessageID.MatchmakerLobbyUsers when Serializer.Deserialize<MatchmakerLobbyUsersT>(payload, out var list):
                Listed?.Invoke(list.Users);
                break;
            case RPCMessageID.MatchmakerLobbyConfirmationRequest
                when Serializer.Deserialize<MatchmakerLobbyConfirmationRequestT>(payload, out var request) && request.User is { } user:
                Challenged?.Invoke(user);
                break;
            case RPCMessageID.MatchmakerLobbyMatchStart when Serializer.Deserialize<MatchmakerLobbyMatchStartT>(payload, out var start) && start.Result:
                Meet(new()
                {
                    Master = start.Master,
                    OpponentName = start.OpponentName,
                    Info = _other?.ExtraInfo,
                    OpponentUnits = start.OpponentUnits,
                });
                break;
        }
    }
}
