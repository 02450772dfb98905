using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Social;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight;

/// <summary>
/// The room in which two friends wait for each other once they have agreed on a fight. Each tells the other again and again
/// how he stands, so nothing is lost with a message, and whoever falls silent has left. When both are ready, both go.
/// </summary>
public sealed class VMConnectionLogic(int friend) : Component
{
    private const double Beat = 1, Silence = 4;

    /// <summary>Troops are chosen sooner.</summary>
    private const double Patience = 60;

    private readonly CancellationTokenSource _end = new();
    private CommMessage? _room;
    private string _roomName = "";
    private double _heard, _began;

    public event Action? Changed;

    /// <summary>How the friend stands; null while he is not here.</summary>
    public FriendlyFightComm? Friend { get; private set; }

    public bool IsReady
    {
        get;
        set
        {
            field = value;
            SendMsgToFriend().LogFailure();
            Changed?.Invoke();
        }
    }

    public bool AreBothReady => IsReady && Friend is { ready: true };

    /// <summary>The friend has said no, or thought better of it.</summary>
    public bool IsRefused { get; private set; }

    /// <summary>The friend was here, and has gone.</summary>
    public bool IsLeft => Friend is null && _heard > 0;

    /// <summary>The friend should have come by now.</summary>
    public bool IsLate { get; private set; }

    protected override void OnStarted()
    {
        _began = Time.RealNow;
        Stay().LogFailure();
    }

    protected override void OnFrame()
    {
        // Whoever has followed it here need not be asked or told again on the island.
        if (InvitePanelLogic.ShouldOpen && InvitePanelLogic.data.UserId == friend)
        {
            FriendlyFights.Settle(InvitePanelLogic.data);
            (InvitePanelLogic.ShouldOpen, IsRefused) = (false, InvitePanel.IsRefusal(InvitePanelLogic.data));
            // Whoever had left and asks again is on his way.
            if (!IsRefused && Friend is null)
                (_heard, _began, IsLate) = (0, Time.RealNow, false);
            Changed?.Invoke();
        }
        if (!IsLate && Friend is null && Time.RealNow - _began > Patience)
        {
            IsLate = true;
            Changed?.Invoke();
        }
        if (Friend is null || Time.RealNow - _heard < Silence)
            return;
        Friend = null;
        Changed?.Invoke();
    }

    protected override void OnDestroyed()
    {
        _end.Cancel();
        _room?.DisposeAsync().AsTask().LogFailure();
    }

    private async Task Stay()
    {
        while (!_end.IsCancellationRequested)
        {
            try
            {
                // The two may have agreed on another room since.
                if (_room is not { IsOpen: true } || _roomName != Vars.json_room)
                    await ConnectOrCreateRoom();
                // The friend knows that this player is ready before he is left alone.
                bool isTime = AreBothReady;
                await SendMsgToFriend();
                if (isTime && await CallServerForRoom())
                    return;
            }
            catch (Exception error) when (!_end.IsCancellationRequested)
            {
                Log.Warning($"No way to the friend: {error.Message}");
            }
            catch (OperationCanceledException)
            {
                // He has turned back.
                return;
            }
            await Time.RealDelay(Beat);
        }
    }

    private async Task ConnectOrCreateRoom()
    {
        _room?.DisposeAsync().AsTask().LogFailure();
        _room = null;
        var room = await CommMessage.Connect(_end.Token);
        room.On(Calls.FriendlyFightCommunication, payload => SetupOtherPlayer(GameJson.Read<FriendlyFightComm>(payload)));
        _roomName = Vars.json_room;
        if (!await room.Meet(_roomName, _end.Token))
        {
            await room.DisposeAsync();
            throw new InvalidOperationException("others are in the room");
        }
        _room = room;
    }

    private Task SendMsgToFriend() => _room is not { IsOpen: true } room ? Task.CompletedTask : room.SendMessage(
        Calls.FriendlyFightCommunication,
        GameJson.Write(new FriendlyFightComm
        {
            playerId = PlayerData.PlayerID,
            playerName = PlayerData.PlayerName,
            ready = IsReady,
            avatarId = PlayerData.AvatarId,
        }),
        RelayTarget.Others,
        stop: _end.Token);

    private void SetupOtherPlayer(FriendlyFightComm told)
    {
        if (told.playerId != friend)
            return;
        _heard = Time.RealNow;
        told.playerName = PlayerNames.Told(friend, told.playerName);
        bool isNew = IsRefused || Friend?.ready != told.ready;
        (Friend, IsRefused) = (told, false);
        if (isNew)
            Changed?.Invoke();
    }

    /// <summary>Both ask the server, and both are told the same room.</summary>
    private async Task<bool> CallServerForRoom()
    {
        var seen = Friend;
        string? room = await HttpClient.PvpStart(friend);
        if (_end.IsCancellationRequested)
            return true;
        if (room.IsRefusal())
        {
            IsReady = false;
            return Refusal.Raise(Refusal.Closed);
        }
        bool isLeft = RelayRooms.LeftIn(room!) == PlayerData.PlayerID;
        // The fight itself is one of the arena.
        var chosen = FightLaunch.Current;
        var launch = FightLaunch.Begin(FightTypeEnum.Arena, 0);
        (launch.Cards, launch.Spell) = (chosen.Cards, chosen.Spell);
        // The field may stand before the host has introduced him.
        (launch.OpponentName, launch.OpponentAvatar) = (seen?.playerName ?? chosen.OpponentName, seen?.avatarId ?? chosen.OpponentAvatar);
        ConnectionLogic.Enter(new()
        {
            action = nameof(FightTypeEnum.Arena),
            attacker_user_id = isLeft ? PlayerData.PlayerID : friend,
            target_user_id = isLeft ? friend : PlayerData.PlayerID,
            room = room!,
        }, hasSubstitute: false);
        _ = SceneManager.LoadAsync(FightScene.Name);
        return true;
    }
}
