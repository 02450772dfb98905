using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;

namespace Velmor.Engine;

/// <summary>Small values that survive a restart: one flat key space for the whole game. Safe from any thread.</summary>
public static class StoredSettings
{
    // Many changes of one moment become one write; a crash loses no more than this.
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(0.3);

    // What changes all the time would otherwise let no disk rest.
    private static readonly TimeSpan s_patienceWithCounts = TimeSpan.FromMinutes(1);

    private static readonly JsonSerializerOptions s_format = new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    private static readonly Lock s_gate = new();
    private static readonly Lock s_writing = new();
    private static readonly SortedDictionary<string, string> s_values = new(StringComparer.Ordinal);
    private static SafeFile? s_file;
    private static bool s_changed, s_isLate;
    private static ITimer? s_timer;
    private static TimeSpan s_awaited;

    static StoredSettings() => GameLoop.OnReset(Close);

    /// <summary>After a failed write: a full disk may have room again, and whoever held the file may have let go.</summary>
    internal static TimeSpan Pause { get; set; } = TimeSpan.FromSeconds(3);

    public static bool Has(string key)
    {
        lock (s_gate)
            return s_values.ContainsKey(key);
    }

    public static int GetInt(string key, int fallback = 0)
        => Find(key) is { } text && int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public static string GetText(string key, string fallback = "") => Find(key) ?? fallback;

    public static void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public static void Set(string key, string value) => Set(key, value, s_patience);

    /// <summary>For what goes on growing: it is written with the next change, or after a minute.</summary>
    public static void Count(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture), s_patienceWithCounts);

    public static void Delete(string key)
    {
        lock (s_gate)
        {
            if (s_values.Remove(key))
                Changed(s_patience);
        }
    }

    public static void DeleteAll()
    {
        lock (s_gate)
        {
            s_values.Clear();
            Changed(s_patience);
        }
    }

    /// <summary>Returns when everything set so far is on the disk. Happens by itself soon after a change and at exit.</summary>
    public static void Flush()
    {
        lock (s_writing)
        {
            SafeFile file;
            byte[] content;
            lock (s_gate)
            {
                if (!s_changed || s_file is null)
                    return;
                file = s_file;
                content = JsonSerializer.SerializeToUtf8Bytes(s_values, s_format);
                s_changed = false;
            }
            try
            {
                file.Write(content);
                s_isLate = false;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (!s_isLate)
                    Log.Error($"Settings could not be written, which is tried again: {e.Message}");
                s_isLate = true;
                lock (s_gate)
                {
                    s_changed = true;
                    FlushIn(Pause);
                }
            }
        }
    }

    internal static void Open(string path)
    {
        var file = new SafeFile(path);
        var stored = file.Read(Parse);
        lock (s_gate)
        {
            s_values.Clear();
            foreach (var (key, value) in stored ?? [])
                s_values[key] = value;
            s_file = file;
            s_changed = false;
        }
    }

    internal static void Close()
    {
        Flush();
        lock (s_gate)
        {
            s_file = null;
            s_values.Clear();
            s_changed = false;
        }
    }

    private static Dictionary<string, string> Parse(byte[] content)
    {
        try
        {
            var values = JsonSerializer.Deserialize<Dictionary<string, string?>>(content) ?? throw new InvalidDataException("it is empty");
            return values.ToDictionary(pair => pair.Key, pair => pair.Value ?? "");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"line {e.LineNumber + 1}, {e.Path}", e);
        }
    }

    private static string? Find(string key)
    {
        lock (s_gate)
            return s_values.GetValueOrDefault(key);
    }

    private static void Set(string key, string value, TimeSpan patience)
    {
        lock (s_gate)
        {
            if (s_values.TryGetValue(key, out var old) && old == value)
                return;
            s_values[key] = value;
            Changed(patience);
        }
    }

    private static void Changed(TimeSpan patience)
    {
        if (s_file is not null && (!s_changed || patience < s_awaited))
            FlushIn(patience);
        s_changed = true;
    }

    private static void FlushIn(TimeSpan patience)
    {
        s_awaited = patience;
        s_timer?.Dispose();
        s_timer = Time.Clock.CreateTimer(static _ => Flush(), null, patience, Timeout.InfiniteTimeSpan);
    }
}
