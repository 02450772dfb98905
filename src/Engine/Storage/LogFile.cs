using System.Globalization;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Storage;

/// <summary>The log on the disk. Once it is large it becomes the old one, and the one before goes.</summary>
internal sealed class LogFile : IDisposable
{
    public const int Largest = 4 << 20;

    private readonly Lock _gate = new();
    private readonly string _path;
    private StreamWriter? _writer;

    public LogFile(string path)
    {
        _path = path;
        Try(Open);
    }

    public void Write(LogLevel level, string text)
    {
        lock (_gate)
        {
            Try(() =>
            {
                if (_writer?.BaseStream.Length > Largest)
                {
                    _writer.Dispose();
                    File.Move(_path, _path + ".old", overwrite: true);
                    Open();
                }
                _writer?.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Time.Clock.GetLocalNow():yyyy-MM-dd HH:mm:ss} {level}: {text}"));
            });
        }
    }

    public void Dispose()
    {
        lock (_gate)
        {
            Try(() => _writer?.Dispose());
            _writer = null;
        }
    }

    private void Open() => _writer = new StreamWriter(SafeFile.OpenPrivate(_path, FileMode.Append)) { AutoFlush = true };

    private static void Try(Action write)
    {
        try
        {
            write();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ObjectDisposedException)
        {
            // No room for the log is no reason to stop the game, and there is nowhere to tell.
        }
    }
}
