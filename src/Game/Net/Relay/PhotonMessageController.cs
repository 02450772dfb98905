using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Records;

namespace Velmor.Net;

/// <summary>
/// Reports what must reach the game server through the relay. Requests wait for each other, outlive scenes, and each has
/// its own connection, so that none ends a fight that is under way.
/// </summary>
public static class PhotonMessageController
{
    private const int Tries = 3;
    private const double Pause = 1;
    private const string DefaultRoom = "ServerReportRoom";

    /// <summary>For one try.</summary>
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(10);
    private static SemaphoreSlim s_turn = new(1);
    private static CancellationTokenSource s_end = new();

    static PhotonMessageController() => GameLoop.OnReset(() =>
    {
        RoomName = DefaultRoom;
        s_turn = new(1);
        s_end.Cancel();
        s_end = new();
    });

    /// <summary>The relay room that takes reports.</summary>
    public static string RoomName { get; set; } = DefaultRoom;

    /// <param name="id">Names what happens once, however often it is reported; null takes a new one.</param>
    /// <returns>Null: there was no answer. The report may have arrived all the same.</returns>
    public static async Task<photonResponse?> SendPhotonMessage(string message, Calls kind, string? id = null) =>
        (await Report(message, kind, id))?.Result;

    /// <summary>As <see cref="SendPhotonMessage"/>, with what the server has to say beside its yes or no.</summary>
    public static Task<(photonResponse Result, string Details)?> Report(string message, Calls kind, string? id = null) =>
        Asker.Present.Hear(ReportInTurn(message, kind, id));

    private static async Task<(photonResponse Result, string Details)?> ReportInTurn(string message, Calls kind, string? id)
    {
        id ??= Guid.NewGuid().ToString("N");
        var (turn, end) = (s_turn, s_end.Token);
        using var pending = PendingPress.Ask();
        await turn.WaitAsync();
        try
        {
            for (int attempt = 1; ; attempt++)
            {
                try
                {
                    return await Ask(message, kind, id, end);
                }
                catch (Exception error)
                {
                    // Whatever kept the answer away: the report can be repeated.
                    Log.Error($"No answer from room {RoomName}: {error.Message}");
                }
                if (attempt == Tries || end.IsCancellationRequested)
                    return null;
                await Time.RealDelay(Pause);
            }
        }
        finally
        {
            turn.Release();
        }
    }

    /// <summary>The answer to a player in a reply "player:answer"; null when it is for somebody else.</summary>
    internal static photonResponse? GetResultFromPhoton(string payload, int player) => payload.Split(':') switch
    {
        [var to, var word, ..] when int.TryParse(to, out int id) && id == player => word switch
        {
            _ when word.Contains("ok", StringComparison.Ordinal) => photonResponse.OK,
            _ when word.Contains("true", StringComparison.Ordinal) => photonResponse.TRUE,
            _ when word.Contains("false", StringComparison.Ordinal) => photonResponse.FALSE,
            _ when word.Contains("UNREGISTERED", StringComparison.Ordinal) => photonResponse.UNREGISTERED,
            _ => photonResponse.FALSE,
        },
        _ => null,
    };

    private static async Task<(photonResponse Result, string Details)?> Ask(string message, Calls kind, string id, CancellationToken end)
    {
        using var late = new CancellationTokenSource(s_patience, Time.Clock);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(late.Token, end);
        var answer = new TaskCompletionSource<(photonResponse, string)>();
        // None of these steps waits for the next picture: on a slow computer they would use up the patience.
        await using var room = await CommMessage.Connect(patience.Token).ConfigureAwait(false);
        room.On(Calls.ReportMessageFromVMO, payload =>
        {
            if (GetResultFromPhoton(payload, PlayerData.PlayerID) is { } result)
                answer.TrySetResult((result, payload.Split(':', 3) is [_, _, var details] ? details : ""));
        });
        if (!await room.Join(RoomName, patience.Token).ConfigureAwait(false))
            throw new InvalidOperationException("the room is closed");
        await room.SendMessage(kind, message, RelayTarget.Master, id, patience.Token).ConfigureAwait(false);
        return await answer.Task.WaitAsync(patience.Token).ConfigureAwait(false);
    }
}
