using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Rules.World;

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

    /// <summary>Letters of one kind. Each has room of its own, so that none pushes out another.</summary>
    private const int MostWaiting = 50;

    private const int LongestText = 200;

    /// <summary>No letter is under way for longer.</summary>
    private const int LongestWay = 60;

    /// <summary>Whoever challenged somebody no longer waits for him.</summary>
    private const int ChallengeSeconds = 180;

    /// <summary>Neighbours do: the player may be in a fight when they say yes.</summary>
    private const int NeighbourSeconds = 3600;

    /// <param name="delay">Seconds until it arrives.</param>
    public static void Write(Turn to, string title, string body, Dictionary<string, string> data, int delay = 0, bool isCall = false)
    {
        var letters = to.Player.Letters;
        string? type = data.GetValueOrDefault("type");
        if (Count(to, type) >= MostWaiting)
            letters.RemoveAt(letters.FindIndex(letter => letter.Data.GetValueOrDefault("type") == type));
        long number = to.Player.LettersWritten++ % LettersASecond;
        letters.Add(new Letter((to.Now + delay) * LettersASecond + number,
            PlainText.Beginning(title, LongestText), PlainText.Beginning(body, LongestText), data, isCall));
    }

    /// <summary>Brings a stranger's wish to be friends: one of each, and none that would push out somebody else's.</summary>
    public static void Request(Turn to, int sender, string title, string body, Dictionary<string, string> data)
    {
        Drop(to, sender, InvitesData.InGame);
        if (Count(to, InvitesData.InGame) >= MostWaiting)
            throw new Refusal("so many are waiting already");
        Write(to, title, body, data);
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

    /// <summary>What has arrived. It stays until the game has confirmed it, as no answer is sure to be heard.</summary>
    public static List<Letter> Collect(Turn turn, bool calls)
    {
        var letters = turn.Player.Letters;
        letters.RemoveAll(letter => letter.IsCall && letter.Data.GetValueOrDefault("type") == InvitesData.Fight
            && letter.Time + (Neighbours.Of(InvitesData.Of(letter.Data).UserId) is null ? ChallengeSeconds : NeighbourSeconds) < turn.Now);
        return letters.FindAll(letter => letter.IsCall == calls && letter.Time <= turn.Now);
    }

    /// <summary>The game has these now.</summary>
    public static void Confirm(Turn turn, long[] letters) => turn.Player.Letters.RemoveAll(letter => letters.Contains(letter.Id));

    /// <summary>Throws away what somebody has written of this kind and was not fetched yet.</summary>
    public static void Drop(Turn to, int sender, string type) => to.Player.Letters.RemoveAll(letter => Is(letter, sender, type));

    /// <summary>The same, but leaves his answers.</summary>
    public static void DropQuestions(Turn to, int sender, string type) =>
        to.Player.Letters.RemoveAll(letter => Is(letter, sender, type) && InvitesData.Of(letter.Data).first == "true");

    private static bool Is(Letter letter, int sender, string type) =>
        letter.Data.GetValueOrDefault("type") == type && letter.Data.GetValueOrDefault("user_id") == $"{sender}";

    private static int Count(Turn to, string? type) => to.Player.Letters.Count(letter => letter.Data.GetValueOrDefault("type") == type);
}
