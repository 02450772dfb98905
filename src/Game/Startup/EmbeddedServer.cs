using System.Globalization;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Net;
using Velmor.Server;
using Velmor.Server.Storage;

namespace Velmor.Startup;

/// <summary>The game server that runs inside this program unless the player names another one.</summary>
public static class EmbeddedServer
{
    private static GameServerOptions? s_options;
    private static Task<GameServer>? s_server;

    static EmbeddedServer() => GameLoop.OnReset(Stop);

    /// <summary>The player is alone on a server of his own.</summary>
    public static bool IsUsed => s_server is not null;

    /// <summary>The server could not start; <see cref="Fault"/> may tell why.</summary>
    public static bool HasFailed => s_server is { IsFaulted: true };

    /// <summary>What is wrong with the game's files or its data, if that keeps the server from some of its work.</summary>
    public static Exception? Fault { get; private set; }

    /// <summary>The players cannot be read.</summary>
    public static bool IsDamaged => Fault is StorageFault { IsDamage: true };

    /// <summary>When the sound copy was made that can take the place of damaged players.</summary>
    public static DateTimeOffset? CopyTime { get; private set; }

    /// <summary>Tells the player of <see cref="Fault"/>, which file it is about and what can be done.</summary>
    public static string? FaultText => Fault is { } fault ? TextOf(fault, CopyTime) : null;

    /// <param name="copy">When the copy was made that can help.</param>
    internal static string TextOf(Exception fault, DateTimeOffset? copy)
    {
        string text = Vars.read_lok(fault switch
        {
            _ when copy is not null => "start_copy",
            StorageFault { Trouble: StorageTrouble.Damage } => "start_noCopy",
            StorageFault { Trouble: StorageTrouble.NoRoom } => "start_noRoom",
            StorageFault { Trouble: StorageTrouble.InUse } => "start_inUse",
            StorageFault { Trouble: StorageTrouble.Newer } => "start_newer",
            StorageFault => "start_noAccess",
            _ => "start_badFiles",
        });
        return text.Replace("{0}", $"<size=14>{FilesOf(fault)}</size>")
            .Replace("{1}", copy?.ToLocalTime().ToString("dd.MM. HH:mm", CultureInfo.InvariantCulture));
    }

    /// <summary>Only where to look: the reason is in English, so it stays in the log.</summary>
    private static string FilesOf(Exception fault) => fault is StorageFault { File: var file }
        ? file
        : string.Join('\n', fault.Message.Split(Environment.NewLine).Select(static line => line.Split(": ")[0]).Distinct());

    /// <summary>Starts in the background; <see cref="Ready"/> tells when there is an address.</summary>
    public static void Start(GameServerOptions options)
    {
        Stop();
        s_options = options with { OnFailure = Take };
        _ = Ready();
    }

    /// <summary>Ends when the server listens, or failed to: then the next call starts it anew.</summary>
    public static async Task Ready()
    {
        // It may be stopped before the other thread begins.
        if (s_options is not { } options)
            return;
        (Fault, CopyTime) = (null, null);
        try
        {
            if (s_server is null or { IsFaulted: true })
                s_server = Task.Run(() => GameServer.StartAsync(options));
            ServiceAddresses.GameServer = (await s_server).Address;
        }
        catch (Exception error)
        {
            Take(error);
        }
    }

    /// <summary>Puts the copy in the place of the damaged players.</summary>
    public static void UseCopy() => Mend(static copy => copy.Restore());

    /// <summary>Keeps what is damaged under other names and begins with an empty island.</summary>
    public static void BeginAnew() => Mend(static copy => copy.PutAside());

    /// <summary>Villages that this installation may have owned before it lost its key.</summary>
    public static async Task<IReadOnlyList<LostVillage>> FindVillages()
    {
        try
        {
            return s_server is { } server ? await (await server).FindVillages() : [];
        }
        catch (StorageFault fault)
        {
            Take(fault);
            throw;
        }
    }

    /// <param name="code">Opens the village from now on.</param>
    public static async Task GiveBack(LostVillage village, string code) => await (await s_server!).GiveBack(village, code);

    /// <summary>Returns when everything that the server was told is on the disk.</summary>
    public static void Stop()
    {
        var server = s_server;
        (s_server, s_options, Fault, CopyTime) = (null, null, null, null);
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

    private static void Mend(Action<SpareCopy> work)
    {
        if (s_options is not { } options)
            return;
        Stop();
        try
        {
            work(new SpareCopy(options.DataFolder));
        }
        catch (Exception error) when (error is StorageFault or IOException or UnauthorizedAccessException)
        {
            // The server finds the same damage again, and the player is told anew.
            Log.Error(error.Message);
        }
        Start(options);
    }

    private static void Take(Exception error)
    {
        if (error is StorageFault { Trouble: StorageTrouble.NoCopy })
        {
            Log.Warning(error.Message);
        }
        else if (error is StorageFault or InvalidDataException)
        {
            if (error is StorageFault { IsDamage: true } && s_options is { } options)
                CopyTime = new SpareCopy(options.DataFolder).SoundTime;
            Fault = error;
            Log.Error(error.Message);
        }
        else
        {
            Log.Error(error, "game server");
        }
    }
}
