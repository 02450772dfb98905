using System.Net.Sockets;
using System.Runtime.InteropServices;
using Microsoft.Extensions.Configuration;
using Velmor.Server;
using Velmor.Server.Storage;

// --urls http://0.0.0.0:1323 --data FOLDER [--content FOLDER] [--start new|settled]
//     [--address https://PUBLIC-NAME/]   sends clients there, whatever name they came by
//     [--players copy]                   goes on with the copy of the players, for when their file is damaged
//     [--development]                    gives players whatever they ask for, to try out a game in the making
const string Development = "--development";
if (Options.FaultIn(args, "--urls", "--data", "--content", "--start", "--address", "--players", Development) is { } fault)
{
    Console.Error.WriteLine(fault);
    return 1;
}

var settings = new ConfigurationBuilder().AddCommandLine([.. args.Where(static each => each != Development)]).Build();
string folder = settings["data"] ?? Path.Combine(AppContext.BaseDirectory, "data");
var options = new GameServerOptions
{
    Url = settings["urls"] ?? "http://127.0.0.1:1323",
    DataFolder = folder,
    PaysOnTrust = args.Contains(Development),
    PublicAddress = settings["address"] is { } address ? address.TrimEnd('/') + "/" : null,
    OnFailure = error => Tell(error, error is StorageFault ? error.Message : error.ToString()),
};
if (settings["content"] is { } content)
    options = options with { ContentFolder = content };
if (settings["start"] is { } start)
    options = options with { Start = start };

var stopped = new TaskCompletionSource();
void Stop(PosixSignalContext signal)
{
    signal.Cancel = true;
    stopped.TrySetResult();
}
using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);

try
{
    if (settings["players"] == "copy" && !new SpareCopy(folder).Repair())
        Console.WriteLine("The players are sound: their copy is not needed.");
    await using var server = await GameServer.StartAsync(options);
    Console.WriteLine($"Velmor server at {server.Address}");
    await stopped.Task;
    return 0;
}
catch (Exception error) when (error is StorageFault or IOException or InvalidDataException or UnauthorizedAccessException or FormatException)
{
    // A folder, a file or an address that cannot be used: the message tells which.
    Tell(error, error.Message);
    return 1;
}
catch (Exception error) when (error is SocketException or ArgumentOutOfRangeException { ParamName: "port" })
{
    Write($"{options.Url} cannot be opened on this computer: {error.Message}");
    return 1;
}

void Tell(Exception error, string text)
{
    Write(text);
    var copy = new SpareCopy(folder);
    if (error is not StorageFault { IsDamage: true } fault || copy.Time is null)
        return;
    if (copy.SoundTime is { } time)
        Write($"There is a copy of {time.ToLocalTime():yyyy-MM-dd HH:mm}: start once with --players copy to go on with it.");
    else if (!fault.IsPartial)
        Write("Its copy is damaged as well: start once with --players copy to put both aside and begin anew after that.");
}

static void Write(string text)
{
    try
    {
        Console.Error.WriteLine(text);
    }
    catch (IOException)
    {
        // It goes into a file, and the disk is full: players wait for the server, not for its words.
    }
}
