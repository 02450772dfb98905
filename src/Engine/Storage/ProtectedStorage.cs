using System.Security.Cryptography;
using System.Text.Json;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;

namespace Velmor.Engine;

/// <summary>
/// Secrets (tokens, sign-in codes): never in the settings, never in a log. The file is readable by its
/// user only and encrypted with a key of this installation, so a copy of it alone is worth nothing.
/// </summary>
public static class ProtectedStorage
{
    private const int KeyLength = 32;

    private static readonly Lock s_gate = new();
    private static readonly Timer s_timer = new(static _ => WriteLate());
    private static readonly Dictionary<string, string> s_values = [];
    private static SafeFile? s_file;
    private static byte[] s_key = [];
    private static bool s_isLate;

    static ProtectedStorage() => GameLoop.OnReset(Close);

    /// <summary>There were secrets, but neither copy of them, or of the key to them, can be read any more.</summary>
    public static bool IsLost
    {
        get
        {
            lock (s_gate)
                return s_values.Count == 0 && s_file?.WasDamaged == true;
        }
    }

    public static string? Get(string name)
    {
        lock (s_gate)
            return s_values.GetValueOrDefault(name);
    }

    public static void Set(string name, string value)
    {
        lock (s_gate)
        {
            if (s_values.TryGetValue(name, out var old) && old == value)
                return;
            s_values[name] = value;
            Write();
        }
    }

    public static void Delete(string name)
    {
        lock (s_gate)
        {
            if (s_values.Remove(name))
                Write();
        }
    }

    /// <summary>Makes a text fit to leave this device: whatever secret it contains is struck out.</summary>
    public static string Mask(string text)
    {
        string[] secrets;
        lock (s_gate)
            secrets = [.. s_values.Values.Where(value => value.Length >= 6)];
        return secrets.Aggregate(text, (masked, secret) => masked.Replace(secret, "***"));
    }

    internal static void Open(string folder)
    {
        lock (s_gate)
        {
            s_values.Clear();
            var keyFile = new SafeFile(Path.Combine(folder, "installation.key"));
            s_file = new SafeFile(Path.Combine(folder, "secrets.bin"));
            byte[][] locked = [.. s_file.Versions];
            byte[]? fitting = keyFile.Versions.FirstOrDefault(key => locked.Any(content => Opens(key, content)));
            s_key = keyFile.Read(key => key.Length != KeyLength ? throw new InvalidDataException("it has the wrong length")
                : fitting is null || key.AsSpan().SequenceEqual(fitting) ? key
                : throw new InvalidDataException("it does not open what the one before opens")) ?? [];
            if (s_key.Length == 0)
                s_key = RandomNumberGenerator.GetBytes(KeyLength);
            if (!keyFile.HasCopy)
                keyFile.WriteTwice(s_key);
            foreach (var (name, value) in s_file.Read(static content => Decrypt(s_key, content)) ?? [])
                s_values[name] = value;
            if (s_values.Count > 0 && !s_file.HasCopy)
                Write();
        }
    }

    internal static void Close()
    {
        WriteLate();
        lock (s_gate)
        {
            (s_file, s_isLate) = (null, false);
            s_values.Clear();
            CryptographicOperations.ZeroMemory(s_key);
        }
    }

    private static void WriteLate()
    {
        lock (s_gate)
        {
            if (s_isLate)
                Write();
        }
    }

    private static void Write()
    {
        if (s_file is null)
            return;
        var plain = JsonSerializer.SerializeToUtf8Bytes(s_values);
        try
        {
            s_file.WriteTwice(Encrypt(plain));
            s_isLate = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The protected storage could not be written, which is tried again: {e.Message}");
            s_isLate = true;
            s_timer.Change(StoredSettings.Pause, Timeout.InfiniteTimeSpan);
        }
        finally
        {
            CryptographicOperations.ZeroMemory(plain);
        }
    }

    // Nonce (12 bytes), tag (16 bytes), content.
    private static byte[] Encrypt(byte[] plain)
    {
        var content = new byte[28 + plain.Length];
        RandomNumberGenerator.Fill(content.AsSpan(0, 12));
        using var cipher = new AesGcm(s_key, 16);
        cipher.Encrypt(content.AsSpan(0, 12), plain, content.AsSpan(28), content.AsSpan(12, 16));
        return content;
    }

    private static bool Opens(byte[] key, byte[] content)
    {
        try
        {
            return key.Length == KeyLength && Decrypt(key, content) is not null;
        }
        catch (Exception error) when (error is InvalidDataException or CryptographicException or JsonException)
        {
            return false;
        }
    }

    private static Dictionary<string, string> Decrypt(byte[] key, byte[] content)
    {
        if (content.Length < 28)
            throw new InvalidDataException("it is too short");
        var plain = new byte[content.Length - 28];
        using var cipher = new AesGcm(key, 16);
        cipher.Decrypt(content.AsSpan(0, 12), content.AsSpan(28), content.AsSpan(12, 16), plain);
        return JsonSerializer.Deserialize<Dictionary<string, string>>(plain)!;
    }
}
