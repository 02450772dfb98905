using System.Globalization;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Microsoft.Extensions.Configuration;
using Velmor.Server;
using Velmor.Server.Storage;

// The build keeps the system's ways to write numbers and dates out, but a variable of the environment lets them in again.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;

// --urls http://0.0.0.0:1323 --data FOLDER [--content FOLDER] [--start new|settled]
//     [--lane-port 40001]                where Commander's battles are told and fought, by TCP and UDP
//     [--address https://PUBLIC-NAME/]   sends clients there, whatever name they came by
//     [--players copy]                   goes on with the copy of the players, for when their file is damaged
//     [--remove NUMBER-OR-NAME]          takes a player out, and ends
//     [--development]                    gives players whatever they ask for, to try out a game in the making
string[] known = ["--urls", "--data", "--content", "--start", "--lane-port", "--address", "--players", "--remove", Options.Development];
if ((Options.FaultIn(args, known) ?? Options.FaultInWords(args)) is { } fault)
{
    Console.Error.WriteLine(fault);
    return 1;
}

var settings = new ConfigurationBuilder().AddCommandLine([.. args.Where(static each => each != Options.Development)]).Build();
string urls = settings["urls"] ?? "http://127.0.0.1:1323";
string? wrong = urls.Split(';').All(CanListen)
    ? settings["address"] is { } name ? Options.FaultInAddress("--address", name, "https://play.example.org") : null
    : $"--urls {urls} cannot be opened: write it like http://0.0.0.0:1323. For https, put a proxy before it and name that by --address.";
if (!ushort.TryParse(settings["lane-port"] ?? "40001", out ushort lanePort) || lanePort == 0)
    wrong ??= $"--lane-port takes a number from 1 to {ushort.MaxValue}.";
if (settings["players"] is not (null or "copy"))
    wrong ??= "--players takes the word copy.";
if (wrong is not null)
{
    Console.Error.WriteLine(wrong);
    return 1;
}

var (news, log) = (new HostLog(Console.Out, TimeProvider.System), new HostLog(Console.Error, TimeProvider.System));
string folder = settings["data"] ?? Path.Combine(AppContext.BaseDirectory, "data");
var options = new GameServerOptions
{
    Url = urls,
    LanePort = lanePort,
    DataFolder = folder,
    PaysOnTrust = args.Contains(Options.Development),
    PublicAddress = settings["address"] is { } address ? address.TrimEnd('/') + "/" : null,
    OnFailure = Tell,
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
        news.Write("The players are sound: their copy is not needed.");
    if (settings["remove"] is { } leaver)
    {
        // Whoever is asked may also leave, and a computer that shuts down waits for no answer.
        interrupted.Dispose();
        terminated.Dispose();
        news.Write(Removal.Remove(folder, leaver, Console.IsInputRedirected ? null : Ask));
        return 0;
    }
    await using var server = await GameServer.StartAsync(options);
    news.Write($"Velmor server at {server.Address}");
    news.Write($"Commander's battles at port {server.LanePort}, TCP and UDP");
    await stopped.Task;
    return 0;
}
catch (Exception error) when (error is StorageFault or IOException or InvalidDataException or UnauthorizedAccessException or FormatException)
{
    // A folder, a file or an address that cannot be used: the message tells which.
    log.Write(error.Message);
    OfferCopy(error);
    return 1;
}
catch (Exception error) when (error is SocketException or ArgumentOutOfRangeException { ParamName: "port" })
{
    log.Write($"{options.Url} cannot be opened on this computer: {error.Message}");
    return 1;
}

// Half of a wrong address would be taken for another one, open to everybody.
static bool CanListen(string url) =>
    Uri.TryCreate(url.Replace("//*", "//any").Replace("//+", "//any"), UriKind.Absolute, out var parsed) && parsed is { Scheme: "http", PathAndQuery: "/" };

static string? Ask(string question)
{
    Console.Write($"{question} ");
    return Console.ReadLine();
}

void Tell(Exception error)
{
    if (log.Tell(error))
        OfferCopy(error);
}

void OfferCopy(Exception error)
{
    var copy = new SpareCopy(folder);
    if (error is not StorageFault { IsDamage: true } fault || copy.Time is null)
        return;
    if (copy.SoundTime is { } time)
        log.Write($"There is a copy of {time.ToLocalTime():yyyy-MM-dd HH:mm}: start once with --players copy to go on with it.");
    else if (!fault.IsPartial)
        log.Write("Its copy is damaged as well: start once with --players copy to put both aside and begin anew after that.");
}
