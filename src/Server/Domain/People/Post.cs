using Velmor.Rules.Records;

namespace Velmor.Server.Domain;

/// <summary>Something written to a player that his game has not fetched yet.</summary>
/// <param name="Id">The second from which on it is there, followed by nine digits.</param>
/// <param name="IsCall">It opens by itself instead of waiting in the mail.</param>
public sealed record Letter(long Id, string Title, string Body, Dictionary<string, string> Data, bool IsCall = false)
{
    public long Time => Id / Post.LettersASecond;
}

/// <summary>What players write to each other. Who wrote something is never taken from the letter itself.</summary>
public static class Post
{
    public const long LettersASecond = 1_000_000_000;

    private const int MostWaiting = 100, LongestText = 200;

    /// <summary>No letter is under way for longer.</summary>
    private const int LongestWay = 60;

    /// <summary>Whoever challenged somebody no longer waits for him.</summary>
    private const int ChallengeSeconds = 180;

    /// <param name="delay">Seconds until it arrives.</param>
    public static void Write(Turn to, string title, string body, Dictionary<string, string> data, int delay = 0, bool isCall = false)
    {
        var letters = to.Player.Letters;
        if (letters.Count >= MostWaiting)
            letters.RemoveAt(0);
        long number = to.Player.LettersWritten++ % LettersASecond;
        letters.Add(new Letter((to.Now + delay) * LettersASecond + number, Clean(title), Clean(body), data, isCall));
    }

    /// <summary>A clock that ran ahead and was set right must not hold up letters that were written meanwhile.</summary>
    /// <returns>Whether any had to be dated anew.</returns>
    public static bool Restore(Turn turn)
    {
        long latest = turn.Now + LongestWay;
        var letters = turn.Player.Letters;
        if (letters.TrueForAll(letter => letter.Time <= latest))
            return false;
        long now = turn.Now * LettersASecond;
        turn.Player.Letters = [.. letters.Select(letter => letter.Time <= latest ? letter : letter with { Id = now + letter.Id % LettersASecond })];
        return true;
    }

    /// <summary>Hands over what has arrived. It is not kept here any longer.</summary>
    public static List<Letter> Collect(Turn turn, bool calls)
    {
        var arrived = turn.Player.Letters.FindAll(letter => letter.IsCall == calls && letter.Time <= turn.Now);
        turn.Player.Letters.RemoveAll(arrived.Contains);
        arrived.RemoveAll(letter => letter.Data.GetValueOrDefault("type") == InvitesData.Fight && letter.Time + ChallengeSeconds < turn.Now);
        return arrived;
    }

    /// <summary>Throws away somebody's challenges and answers that were not fetched yet.</summary>
    public static void DropFightCalls(Turn to, int sender) => to.Player.Letters.RemoveAll(letter =>
        letter.IsCall && letter.Data.GetValueOrDefault("type") == InvitesData.Fight && letter.Data.GetValueOrDefault("user_id") == $"{sender}");

    private static string Clean(string text)
    {
        string line = string.Concat(text.Where(static letter => !char.IsControl(letter)));
        return line.Length <= LongestText ? line : line[..LongestText];
    }
}
