using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text.Encodings.Web;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Connections;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Server.Domain;
using Velmor.Server.Duels;
using Velmor.Server.LaneFight;
using Velmor.Server.Relay;
using Velmor.Server.Rest;
using Velmor.Server.Storage;

namespace Velmor.Server;

/// <summary>The whole server, for a process of its own or inside the game's.</summary>
public sealed class GameServer : IAsyncDisposable
{
    /// <summary>Says in every answer where lane fights are told and arranged.</summary>
    public const string MessagePortHeader = "Velmor-Messages";

    /// <summary>Brings a signed-in player what he shows at that port, instead of his session's token.</summary>
    public const string TicketHeader = "Velmor-Ticket";

    /// <summary>Tells a player's program that another one of his has changed something since the record that it shows.</summary>
    public const string NewsHeader = "Velmor-News";

    /// <summary>Says in every answer what time it is here, in milliseconds since 1970: players' computers have their own opinion.</summary>
    public const string TimeHeader = "Velmor-Time";

    /// <summary>How it calls itself in every answer, before the lowest version of the game that it takes.</summary>
    public const string Name = "velmor:";

    /// <summary>The longest lists that clients send are half of it.</summary>
    internal const int LargestBody = 1 << 16;

    /// <summary>What waits on a line until somebody reads it, in each direction.</summary>
    private const int LargestBuffer = 1 << 16;

    /// <summary>The same for a line to the relay, which has buffers of its own. What a fight has to tell at once is shorter.</summary>
    private const int LargestRelayBuffer = 1 << 14;

    /// <summary>What may wait on all lines to the relay together, in bytes: a computer with a gigabyte of memory bears it.</summary>
    private const long MostWaitingOnRelay = 200 << 20;

    /// <summary>Many players may share one, behind a proxy.</summary>
    private const int MostLinesFromOneAddress = 1000;

    /// <summary>How soon it shows that a line to the relay is broken.</summary>
    private static readonly TimeSpan s_sign = TimeSpan.FromSeconds(3), s_silence = TimeSpan.FromSeconds(10);

    private static readonly TimeSpan s_farewell = TimeSpan.FromSeconds(1);

    private readonly WebApplication _app;
    private readonly Players _players;
    private readonly Journal _journal;
    private readonly Housekeeping _housekeeping;
    private readonly LaneFights _laneFights;
    private readonly DuelHall _duels;

    private GameServer(WebApplication app, Players players, Journal journal, Housekeeping housekeeping, LaneFights laneFights, DuelHall duels) =>
        (_app, _players, _journal, _housekeeping, _laneFights, _duels) = (app, players, journal, housekeeping, laneFights, duels);

    /// <summary>The base address, with a slash at its end.</summary>
    public string Address => _app.Urls.First().TrimEnd('/') + "/";

    /// <exception cref="InvalidDataException">The game's files are missing or broken.</exception>
    /// <exception cref="StorageFault">The players' file cannot be used.</exception>
    public static async Task<GameServer> StartAsync(GameServerOptions options)
    {
        var content = GameContent.Load(options.ContentFolder);
        var start = content.ReadStart<StartVillage>(options.Start);
        var starts = new Starts(start, options.PaysOnTrust ? start : content.ReadStart<StartVillage>("new"));
        var gifts = ContentFile.Read<Gifts>(Path.Combine(options.ContentFolder, "gifts.json"));
        var journal = new Journal(new Database(options.DataFolder));
        var players = new Players(journal, content, options.Clock);
        var tickets = new Tickets(options.Clock);
        LaneFights? laneFights = null;
        try
        {
            await players.Load();
            laneFights = new(options, players, tickets);

            bool isBehindProxy = options.PublicAddress != null;

            // The empty builder reads no settings of the machine.
            var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
            builder.Services.AddSingleton<IHostLifetime, HostedLife>();
            builder.WebHost.UseKestrelCore().UseUrls(options.Url).UseSockets(static line =>
            {
                line.MaxReadBufferSize = LargestBuffer;
                line.CreateBoundListenSocket = Listen;
            }).ConfigureKestrel(kestrel =>
            {
                kestrel.AddServerHeader = false;
                kestrel.Limits.MaxRequestBodySize = LargestBody;
                kestrel.Limits.MaxRequestBufferSize = LargestBuffer;
                var door = new Doorkeeper(MostLinesFromOneAddress);
                kestrel.ConfigureEndpointDefaults(endpoint => endpoint.Use(next => line =>
                    isBehindProxy && IsHere(line) ? next(line) : Welcome((line.RemoteEndPoint as IPEndPoint)?.Address, () => next(line), door)));
            });
            builder.Services.AddRoutingCore();
            builder.Services.AddLogging();
            builder.Services.AddSignalR(relay => (relay.KeepAliveInterval, relay.ClientTimeoutInterval) = (s_sign, s_silence))
                // No browser reads it: signs that mean something there need not be written six times as long.
                .AddJsonProtocol(static json => json.PayloadSerializerOptions.Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping);
            builder.Services.AddSingleton(players);
            builder.Services.AddSingleton<Rooms>();
            builder.Services.AddSingleton(new Lines(MostWaitingOnRelay));

            var app = builder.Build();
            if (isBehindProxy)
            {
                // A proxy on this computer says for whom it asks; nobody else is believed.
                app.UseForwardedHeaders(new() { ForwardedHeaders = ForwardedHeaders.XForwardedFor });
                var door = new Doorkeeper(MostLinesFromOneAddress);
                app.Use(async (context, next) =>
                {
                    if (!await Welcome(context.Connection.RemoteIpAddress, () => next(context), door))
                        context.Abort();
                });
            }
            app.Use(async (context, next) =>
            {
                context.Response.Headers.Server = Name + options.LowestClientVersion;
                context.Response.Headers[MessagePortHeader] = laneFights.Port.ToString(CultureInfo.InvariantCulture);
                context.Response.OnStarting(() =>
                {
                    context.Response.Headers[TimeHeader] = options.Clock.GetUtcNow().ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture);
                    return Task.CompletedTask;
                });
                await Guard(context, next, options.OnFailure);
            });
            app.UseRouting();

            PublicRoutes.Map(app, players, content, options);
            SignInRoutes.Map(app, players, options.Clock);
            ReportRoutes.Map(app, players, options.DataFolder, options.Clock);
            var routes = new PlayerRoutes(app, players, tickets);
            Action<Turn, int, int> pay = options.PaysOnTrust ? Claims.Trust : Claims.Redeem;
            VillageRoutes.Map(routes, starts, pay, options.PaysOnTrust);
            BuildingRoutes.Map(routes);
            DefenceRoutes.Map(routes);
            UserRoutes.Map(routes, starts, players, pay, options.PaysOnTrust);
            FriendRoutes.Map(routes, players);
            AttackRoutes.Map(routes, players);
            TradeRoutes.Map(routes, players, options.PaysOnTrust);
            RewardRoutes.Map(routes, gifts);
            players.SessionEnded += app.Services.GetRequiredService<Lines>().End;
            var rooms = app.Services.GetRequiredService<Rooms>();
            if (options.PaysOnTrust)
            {
                DeveloperRoutes.Map(routes, players);
                AssaultRoutes.Map(routes, players);
                LookupRoutes.Map(app, content, gifts);
            }
            new ReportRoom(players, options.Clock, options.OnFailure).OpenIn(rooms);
            var duels = new DuelHall(rooms, players, content, options);
            DuelRoutes.Map(routes, players, duels);
            app.MapHub<RelayHub>(RelayHub.Address, static relay =>
            {
                relay.Transports = HttpTransportType.WebSockets;
                relay.ApplicationMaxBufferSize = relay.TransportMaxBufferSize = LargestRelayBuffer;
                // Whoever does not read does not hear a farewell either, and would keep his place and his memory meanwhile.
                relay.WebSockets.CloseTimeout = s_farewell;
            });
            // Clients come without asking how, and each who only asks would be remembered for a while.
            app.MapPost(RelayHub.Address + "/negotiate", static context => context.Response.Send(Answer.Refused)).WithOrder(-1);
            app.MapFallback(context => context.Response.Send(Answer.Refused));

            await app.StartAsync();
            return new GameServer(app, players, journal, new Housekeeping(players, journal, options.Clock, options.OnFailure), laneFights, duels);
        }
        catch
        {
            if (laneFights != null)
                await laneFights.DisposeAsync();
            await journal.DisposeAsync();
            throw;
        }
    }

    /// <summary>Where Commander's battles are told and, if it was chosen, fought.</summary>
    public int LanePort => _laneFights.Port;

    internal Players Players => _players;

    /// <summary>
    /// The villages here, the furthest first. Only for the program that runs the server for its own player: whoever has
    /// its files may open them all.
    /// </summary>
    public Task<IReadOnlyList<LostVillage>> FindVillages() => _players.FindVillages();

    /// <param name="code">Opens the village from now on, as the secret of a device.</param>
    public Task GiveBack(LostVillage village, string code) => _players.LinkDevice(village.Player, code);

    public async ValueTask DisposeAsync()
    {
        await _laneFights.DisposeAsync();
        await _duels.DisposeAsync();
        await _app.StopAsync();
        await _app.DisposeAsync();
        await _housekeeping.DisposeAsync();
        await _journal.DisposeAsync();
    }

    /// <summary>Left to itself, the system keeps megabytes for each line on which nobody reads, here or there.</summary>
    private static Socket Listen(EndPoint address)
    {
        var door = SocketTransportOptions.CreateDefaultBoundListenSocket(address);
        // Those who come in inherit it.
        door.SendBufferSize = door.ReceiveBufferSize = LargestBuffer;
        return door;
    }

    private static bool IsHere(ConnectionContext line) => line.RemoteEndPoint is IPEndPoint { Address: var address } && IPAddress.IsLoopback(address);

    /// <param name="address">Who comes. A proxy's own lines say nothing of him, so there each of his questions comes in by itself.</param>
    /// <returns>False: there are too many from there already.</returns>
    private static async Task<bool> Welcome(IPAddress? address, Func<Task> come, Doorkeeper door)
    {
        if (!door.Enter(address))
            return false;
        try
        {
            await come();
            return true;
        }
        finally
        {
            door.Leave(address);
        }
    }

    /// <summary>
    /// The server ends when its program says so. Left to itself, it would take the signals that are meant for the program,
    /// and neither of them would end.
    /// </summary>
    private sealed class HostedLife : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken stop) => Task.CompletedTask;

        public Task StopAsync(CancellationToken stop) => Task.CompletedTask;
    }

    private static async Task Guard(HttpContext context, RequestDelegate next, Action<Exception> onFailure)
    {
        try
        {
            await next(context);
        }
        catch (Exception error) when (error is BadHttpRequestException or Refusal)
        {
            await Answer(Server.Answer.Refused);
        }
        catch (Exception error) when (!context.RequestAborted.IsCancellationRequested)
        {
            onFailure(error);
            await Answer(Server.Answer.Failed);
        }

        Task Answer(Answer answer) => context.Response.HasStarted ? Task.CompletedTask : context.Response.Send(answer);
    }
}
