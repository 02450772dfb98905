using System.Text;

namespace Zurazar;

/// <summary>The last blocking requests as text, for a developer to copy.</summary>
internal static class BlockingRecord
{
    private const int MostCharacters = 100_000;

    private static readonly StringBuilder s_text = new();
    private static int s_number;

    public static string Text
    {
        get
        {
            lock (s_text)
                return s_text.ToString();
        }
    }

    public static int Begin(string body)
    {
        var number = Interlocked.Increment(ref s_number);
        Append($"{number}POST request: {body}\n");
        return number;
    }

    public static void End(int number, string outcome) => Append($"{number}POST response: {outcome}\n");

    private static void Append(string line)
    {
        lock (s_text)
        {
            s_text.Append(line);
            if (s_text.Length > MostCharacters)
                s_text.Remove(0, s_text.Length - MostCharacters);
        }
    }
}
