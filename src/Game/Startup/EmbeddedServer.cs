using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Net;
using Velmor.Server;

namespace Velmor.Startup;

/// <summary>The game server that runs inside this program unless the player names another one.</summary>
public static class EmbeddedServer
{
    private static GameServerOptions? s_options;
    private static Task<GameServer>? s_server;

    static EmbeddedServer() => GameLoop.OnReset(Stop);

    /// <summary>What is wrong with the game's files or its data, if that kept the server from starting.</summary>
    public static string? Fault { get; private set; }

    /// <summary>Starts in the background; <see cref="Ready"/> tells when there is an address.</summary>
    public static void Start(GameServerOptions options)
    {
        Stop();
        s_options = options;
        _ = Ready();
    }

    /// <summary>Ends when the server listens, or failed to: then the next call starts it anew.</summary>
    public static async Task Ready()
    {
        if (s_options is null)
            return;
        Fault = null;
        try
        {
            if (s_server is null or { IsFaulted: true })
                s_server = Task.Run(() => GameServer.StartAsync(s_options));
            ServiceAddresses.GameServer = (await s_server).Address;
        }
        catch (InvalidDataException error)
        {
            Fault = error.Message;
            Log.Error(Fault);
        }
        catch (Exception error)
        {
            Log.Error(error, "starting the game server");
        }
    }

    /// <summary>Returns when everything that the server was told is on the disk.</summary>
    public static void Stop()
    {
        var server = s_server;
        (s_server, s_options) = (null, null);
        if (server is null)
            return;
        try
        {
            Task.Run(async () => await (await server).DisposeAsync()).Wait();
        }
        catch (AggregateException) when (server.IsFaulted)
        {
            // It never ran; why is in the log since its start.
        }
        catch (AggregateException error)
        {
            Log.Error(error.InnerException!, "stopping the game server");
        }
    }
}
