using System.Text.Json;
using System.Text.RegularExpressions;
using Microsoft.AspNetCore.SignalR.Client;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Rules;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Net;

/// <summary>This player's place in the relay: sends messages to others in a room and hears theirs, on the main thread.</summary>
public sealed partial class CommMessage : IAsyncDisposable
{
    /// <summary>How soon it shows that the line is broken.</summary>
    private static readonly TimeSpan s_sign = TimeSpan.FromSeconds(3), s_silence = TimeSpan.FromSeconds(10);

    private readonly HubConnection _relay;
    private readonly Dictionary<Calls, Action<string>> _handlers = [];

    internal CommMessage()
    {
        _relay = new HubConnectionBuilder().WithUrl(ServiceAddresses.Relay, options =>
        {
            options.AccessTokenProvider = () => Task.FromResult<string?>(HttpClient.Token);
            options.Transports = Microsoft.AspNetCore.Http.Connections.HttpTransportType.WebSockets;
            options.SkipNegotiation = true;
            options.WebSocketConfiguration = socket => socket.Proxy = null;
        }).WithKeepAliveInterval(s_sign).WithServerTimeout(s_silence).Build();
        _relay.On<string, bool, string>(RelayMessage.Call, (sender, isMaster, text) =>
            MainThread.Post(() => ReceiveData(text, sender, isMaster)));
    }

    /// <exception cref="Exception">There is no way to the relay.</exception>
    public static async Task<CommMessage> Connect(CancellationToken stop = default)
    {
        HttpClient.SetUserToken();
        var place = new CommMessage();
        try
        {
            await place._relay.StartAsync(stop).ConfigureAwait(false);
            return place;
        }
        catch
        {
            await place.DisposeAsync();
            throw;
        }
    }

    /// <summary>False once the line is known to be broken.</summary>
    public bool IsOpen => _relay.State == HubConnectionState.Connected;

    /// <summary>Says what a kind of message does here.</summary>
    public void On(Calls kind, Action<string> handle) => _handlers[kind] = handle;

    /// <summary>False: there is no such room, or it is full.</summary>
    public Task<bool> Join(string room, CancellationToken stop = default) => _relay.InvokeAsync<bool>("Join", room, stop);

    /// <summary>Joins the room of an invitation, in which two can wait for each other. False: others are there.</summary>
    public Task<bool> Meet(string room, CancellationToken stop = default) => _relay.InvokeAsync<bool>("Meet", room, stop);

    /// <param name="id">The same for a message that is sent again.</param>
    public Task SendMessage(Calls kind, string payload, RelayTarget target, string? id = null, CancellationToken stop = default)
    {
        Log.Info($"<color=green>SENDMESSAGE: {kind}, msg: {WithoutSecrets(payload)}, tar: {target}</color>");
        return _relay.InvokeAsync("Send", target, new RelayMessage(kind, payload).ToString(), id, stop);
    }

    public ValueTask DisposeAsync() => _relay.DisposeAsync();

    /// <param name="sender">The nickname of whoever sent it.</param>
    /// <returns>False: it was no message, or could not be read.</returns>
    internal bool ReceiveData(string text, string sender, bool isFromMaster)
    {
        if (RelayMessage.Parse(text) is not { } message)
        {
            Log.Error($"No message of the relay: {WithoutSecrets(text)}");
            return false;
        }
        bool isTrusted = message.Kind == Calls.ReportMessageFromVMO ? isFromMaster
            : !message.IsFromAuthority || sender.Contains(RelayMessage.AuthorityName, StringComparison.Ordinal);
        if (!isTrusted)
        {
            Log.Warning($"{message.Kind} from {sender} is not heard");
            return true;
        }
        try
        {
            if (message.Kind == Calls.Bulk)
                return GameJson.Read<string[]>(message.Payload).All(part => ReceiveData(part, sender, isFromMaster));
            _handlers.GetValueOrDefault(message.Kind)?.Invoke(message.Payload);
            return true;
        }
        catch (Exception error) when (error is JsonException or FormatException or KeyNotFoundException)
        {
            Log.Error(error, $"message {message.Kind}");
            return false;
        }
    }

    private static string WithoutSecrets(string text) => Secrets().Replace(text, "$1\"\"");

    [GeneratedRegex("""("(?:jwt|token)"\s*:\s*)"[^"]*"?""")]
    private static partial Regex Secrets();
}
