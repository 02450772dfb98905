using System.Runtime.InteropServices;
using Microsoft.Extensions.Configuration;
using Velmor.Server;

// velmor-server --urls http://0.0.0.0:1323 --data FOLDER [--content FOLDER] [--start new|settled]
var settings = new ConfigurationBuilder().AddCommandLine(args).Build();
var options = new GameServerOptions
{
    Url = settings["urls"] ?? "http://127.0.0.1:1323",
    DataFolder = settings["data"] ?? Path.Combine(AppContext.BaseDirectory, "data"),
    OnFailure = Console.Error.WriteLine,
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
    await using var server = await GameServer.StartAsync(options);
    Console.WriteLine($"Velmor server at {server.Address}");
    await stopped.Task;
    return 0;
}
catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException or FormatException)
{
    // A folder, a file or an address that cannot be used: the message tells which.
    Console.Error.WriteLine(error.Message);
    return 1;
}
