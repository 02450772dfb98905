using System.Globalization;
using Velmor.Server.Storage;

namespace Velmor.Server;

/// <summary>
/// What the server tells whoever runs it, with the time. A fault that comes again and again is told once in a while: anybody
/// may bring it about with every request, and a file or a slow terminal takes only so much.
/// </summary>
internal sealed class HostLog(TextWriter output, TimeProvider clock)
{
    private static readonly TimeSpan s_silence = TimeSpan.FromMinutes(10);

    private readonly Dictionary<string, Known> _faults = [];

    public void Write(string text)
    {
        try
        {
            output.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{clock.GetLocalNow():yyyy-MM-dd HH:mm:ss} {text}"));
        }
        catch (IOException)
        {
            // It goes into a file, and the disk is full: players wait for the server, not for its words.
        }
    }

    /// <returns>False: it was told a while ago and is only counted.</returns>
    public bool Tell(Exception error)
    {
        // Others are faults of the program: the way there tells them apart, and their words may be somebody's own.
        string fault = error is StorageFault ? error.Message : $"{error.GetType()}{error.StackTrace}";
        var now = clock.GetLocalNow();
        string again = "";
        lock (_faults)
        {
            if (_faults.TryGetValue(fault, out var known))
            {
                if (now - known.Told < s_silence)
                {
                    known.Count++;
                    return false;
                }
                if (known.Count > 0)
                    again = string.Create(CultureInfo.InvariantCulture, $"({known.Count} times more since {known.Told:HH:mm}) ");
            }
            _faults[fault] = new(now);
        }
        // A full disk says all in its message; where in the program it was noticed helps no host.
        Write(again + (error is StorageFault or IOException ? error.Message : error.ToString()));
        return true;
    }

    private sealed class Known(DateTimeOffset told)
    {
        public DateTimeOffset Told => told;

        public int Count { get; set; }
    }
}
