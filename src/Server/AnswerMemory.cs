using Velmor.Rules.Records;

namespace Velmor.Server;

/// <summary>
/// The answers of the last minutes. A client that heard nothing asks again, for up to five minutes; what it asked for
/// may have happened the first time. A request whose id begins with <see cref="RequestIds.Lasting"/> may come again after the game
/// was closed for a while, so its answer is kept for long. This is what makes requests idempotent.
/// </summary>
internal sealed class AnswerMemory
{
    public const int Seconds = 600;

    private const int LastingSeconds = 90 * 24 * 3600;

    /// <summary>Some thousand usual answers. Whoever still waits for one has not asked for nearly as many since.</summary>
    private const int Most = 1 << 20;

    /// <summary>Of a crowd, nobody has less; and of what lasts, nobody needs more.</summary>
    private const int Least = 1 << 14;

    /// <summary>For all players. Whoever has come while there were few has more.</summary>
    private const int Shared = 1 << 25;

    private readonly Dictionary<string, Kept> _answers = [];

    /// <summary>Those that last do not make room for the others, nor the others for them.</summary>
    private readonly Shelf _short = new(Most), _lasting = new(Least);

    /// <summary>Answers on the disk that had to make room here. The next commit deletes them there, too.</summary>
    public List<string> Outdated { get; } = [];

    public Answer? Find(string request) => _answers.GetValueOrDefault(request)?.Answer;

    /// <summary>The time under which an answer is kept: one that lies ahead is forgotten later.</summary>
    public static long TimeFor(string request, long now) => IsLasting(request) ? now + LastingSeconds : now;

    /// <summary>Whether the answer to a request that was first asked then would still be here.</summary>
    public static bool ReachesBack(string request, long asked, long now) => TimeFor(request, asked) >= now - Seconds;

    /// <param name="isStored">It is on the disk as well.</param>
    /// <param name="sharers">How many players share the memory; asked when somebody takes much of it.</param>
    public void Add(string request, Answer answer, long time, bool isStored, Func<int>? sharers = null)
    {
        if (!_answers.TryAdd(request, new(answer, isStored)))
            return;
        var shelf = IsLasting(request) ? _lasting : _short;
        shelf.Order.Enqueue(request, time);
        shelf.Bytes += CostOf(answer);
        while (shelf.IsFull(sharers))
        {
            var (outdated, kept) = Remove(shelf);
            if (kept.IsStored)
                Outdated.Add(outdated);
        }
    }

    public void Forget(long before)
    {
        foreach (var shelf in new[] { _short, _lasting })
        {
            while (shelf.Order.TryPeek(out _, out long time) && time < before)
                Remove(shelf);
        }
    }

    private static bool IsLasting(string request) => request.StartsWith(RequestIds.Lasting, StringComparison.Ordinal);

    /// <summary>With the id, and all that stands around it.</summary>
    private static int CostOf(Answer answer) => answer.Body.Length + 300;

    private (string Request, Kept Kept) Remove(Shelf shelf)
    {
        string oldest = shelf.Order.Dequeue();
        _answers.Remove(oldest, out var kept);
        shelf.Bytes -= CostOf(kept!.Answer);
        return (oldest, kept);
    }

    private sealed record Kept(Answer Answer, bool IsStored);

    private sealed class Shelf(int most)
    {
        public PriorityQueue<string, long> Order { get; } = new();

        public int Bytes { get; set; }

        /// <summary>The newest always has room.</summary>
        public bool IsFull(Func<int>? sharers) =>
            Bytes > Least && Order.Count > 1 && Bytes > Math.Clamp(Shared / Math.Max(1, sharers?.Invoke() ?? 1), Least, most);
    }
}
