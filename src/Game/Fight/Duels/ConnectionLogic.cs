using System.Globalization;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Duels;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Fight;

/// <summary>
/// The player's line to the room of a fight against somebody else. It outlives scenes, and when it breaks, it is mended
/// until the fight is over or there is no hope.
/// </summary>
public sealed class ConnectionLogic
{
    /// <summary>The host speaks ten times a second: after so much silence the line is dead, whatever it says itself.</summary>
    private const double Silence = 3;

    /// <summary>After so much of it the player is told why nothing moves.</summary>
    private const double NoticedSilence = 1.2;

    private const double Pause = 0.5;
    private const float PlaceIsKept = 35;

    /// <summary>For one try.</summary>
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(4);

    private readonly TaskCompletionSource<List<GameEntity>> _gains = new();
    private readonly CancellationTokenSource _end = new();
    private CommMessage? _room;
    private double _heard;
    private string? _ready;

    static ConnectionLogic() => GameLoop.OnReset(Leave);

    private ConnectionLogic(ControllJSON match) => cJson = match;

    /// <summary>The fight that the player goes to or is in; null for none against other players.</summary>
    public static ConnectionLogic? Current { get; private set; }

    /// <summary>Who fights whom, and where.</summary>
    public ControllJSON cJson { get; }

    /// <summary>0 fights from the left, 1 from the right.</summary>
    public int OwnSide => cJson.attacker_user_id == PlayerData.PlayerID ? 0 : 1;

    /// <summary>Null until the host has introduced him.</summary>
    public OpponentLook? Opponent { get; private set; }

    /// <summary>The computer takes the place of somebody who does not come.</summary>
    public bool HasSubstitute { get; private init; }

    /// <summary>The fight was called off before it began: the other did not come.</summary>
    public bool IsCalledOff { get; private set; }

    /// <summary>The line was broken, or the program rested, for too long to know how the fight ended, or whether it did.</summary>
    public bool HasMissedEnd { get; private set; }

    /// <summary>The fight goes on, but nothing is heard of it.</summary>
    public bool IsSilent => Fight is { Phase: BattlePhase.Countdown or BattlePhase.Running } && Time.RealNow - _heard > NoticedSilence;

    /// <summary>Nothing is heard of the opponent; his place is kept for a while.</summary>
    public bool IsOpponentAway { get; private set; }

    /// <summary>The fight is over, but the server cannot save how it ended.</summary>
    public bool IsEndLate { get; private set; }

    /// <summary>Null until the field stands.</summary>
    public DuelFight? Fight { get; private set; }

    /// <summary>What the fight has brought, as soon as it is counted; null between friends, who fight for the fun of it.</summary>
    public Task<List<GameEntity>>? Gains => RelayRooms.LeftIn(cJson.room) == 0 ? _gains.Task : null;

    /// <summary>Ends when the line is no longer kept.</summary>
    public Task Closed { get; private set; } = Task.CompletedTask;

    /// <summary>Goes to the room of a fight.</summary>
    public static ConnectionLogic Enter(ControllJSON match, bool hasSubstitute = true)
    {
        Leave();
        Current = new(match) { HasSubstitute = hasSubstitute };
        Current.Closed = Current.Keep();
        Current.Closed.LogFailure();
        return Current;
    }

    public static void Leave()
    {
        Current?._end.Cancel();
        Current = null;
    }

    /// <summary>The field stands, and this shows what happens on it.</summary>
    public void Follow(DuelFight fight, IEnumerable<int> cards, int spell)
    {
        Fight = fight;
        _ready = new ReadyMessage(PlayerData.PlayerID, [.. cards], PlayerData.AvatarId, spell).ToString();
        SayReady().LogFailure();
    }

    public async void Send(Calls kind, string payload, int order)
    {
        try
        {
            if (_room is { } room)
                await room.SendMessage(kind, payload, RelayTarget.Master, order.ToString(CultureInfo.InvariantCulture), _end.Token);
        }
        catch (Exception error)
        {
            // Whoever comes back learns which of his wishes have arrived.
            Log.Info($"{kind} is lost: {error.Message}");
        }
    }

    /// <summary>Cuts the line, as networks do.</summary>
    internal void Break() => _room?.DisposeAsync().AsTask().LogFailure();

    private async Task Keep()
    {
        double here = Time.RealNow;
        while (!_end.IsCancellationRequested && Fight?.Ending is null && !IsCalledOff)
        {
            try
            {
                if (!await Connect())
                {
                    // The room is gone, and with it whoever decided the fight.
                    LoseHost(wasAway: Time.RealNow - here > PlaceIsKept);
                    return;
                }
                while (!_end.IsCancellationRequested && _room!.IsOpen
                    && (Fight is null or { Phase: BattlePhase.Waiting or BattlePhase.Over } || Time.RealNow - _heard < Silence))
                {
                    here = Time.RealNow;
                    await Time.RealDelay(Pause);
                }
            }
            catch (Exception error)
            {
                Log.Warning($"No way to the fight: {error.Message}");
            }
            var closing = _room?.DisposeAsync().AsTask() ?? Task.CompletedTask;
            _room = null;
            if (_end.IsCancellationRequested)
            {
                await closing;
                return;
            }
            // Nobody waits for the farewell of a line that is broken.
            closing.LogFailure();
            if (Time.RealNow - here > PlaceIsKept)
            {
                LoseHost(wasAway: true);
                return;
            }
            await Time.RealDelay(Pause);
        }
    }

    private async Task<bool> Connect()
    {
        using var late = new CancellationTokenSource(s_patience, Time.Clock);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(late.Token, _end.Token);
        var room = await CommMessage.Connect(patience.Token);
        _room = room;
        room.On(Calls.FillUserInfoData, payload => Introduce(GameJson.Read<FillUserInfoClass>(payload)));
        room.On(Calls.ReportMessageFromVMO, TakeGains);
        room.On(Calls.SentMsg, word => (IsOpponentAway, IsEndLate) = (word == DuelRules.OpponentAway, word == DuelRules.EndIsLate));
        foreach (var kind in DuelFight.Told)
            room.On(kind, payload => Hear(room, kind, payload));
        if (!await room.Join(cJson.room, patience.Token))
            return false;
        _heard = Time.RealNow;
        await SayReady();
        return true;
    }

    private Task SayReady() => _ready is { } ready && _room is { } room
        ? room.SendMessage(Calls.SentMsg, ready, RelayTarget.Master, stop: _end.Token)
        : Task.CompletedTask;

    private void Hear(CommMessage room, Calls kind, string payload)
    {
        // What an old line still brings has been told anew over the new one.
        if (room != _room)
            return;
        _heard = Time.RealNow;
        // Whoever comes back may hear of a draw before he sees the field.
        if (kind == Calls.EndMatchData && Fight is null or { Phase: BattlePhase.Waiting }
            && GameJson.Read<EndMatchData>(payload) is { winner_id: < 0, attackerunitdata: null })
            IsCalledOff = true;
        else
            Fight?.Take(kind, payload);
    }

    private void Introduce(FillUserInfoClass players)
    {
        if (Opponent is not null)
            return;
        Opponent = OwnSide == 0 ? new(players.userName_01, $"{players.avatar_01}") : new(players.userName_00, $"{players.avatar_00}");
        GameAudio.Play("opponent_found");
    }

    private void TakeGains(string payload)
    {
        if (payload.Split(':', 3) is [_, _, var details])
            _gains.TrySetResult([.. GameJson.Read<BulkStorageData[]>(details)
                .Where(gain => gain.amount > 0).Select(gain => new GameEntity(gain.id, gain.amount))]);
    }

    private void LoseHost(bool wasAway)
    {
        // Also after a moment the fight may have been decided without him: no frame counts the hours in which a computer sleeps,
        // and the server may have been started anew after the end. Nor does anybody take the other's place once he had come back.
        if (Fight is { Phase: not BattlePhase.Waiting } || (wasAway && !HasSubstitute))
            HasMissedEnd = true;
        else
            IsCalledOff = true;
    }
}
