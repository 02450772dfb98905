using Velmor.Rules.Records;

namespace Velmor.Server;

/// <summary>
/// The answers of the last minutes. A client that heard nothing asks again, for up to five minutes; what it asked for
/// may have happened the first time. A request whose id begins with <see cref="RequestIds.Lasting"/> may come again after the game
/// was closed for a while, so its answer is kept for long.
/// </summary>
internal sealed class AnswerMemory
{
    public const int Seconds = 600;

    private const int LastingSeconds = 90 * 24 * 3600;

    private readonly Dictionary<string, Answer> _answers = [];
    private readonly PriorityQueue<string, long> _order = new();

    public Answer? Find(string request) => _answers.GetValueOrDefault(request);

    /// <summary>The time under which an answer is kept: one that lies ahead is forgotten later.</summary>
    public static long TimeFor(string request, long now) => request.StartsWith(RequestIds.Lasting, StringComparison.Ordinal) ? now + LastingSeconds : now;

    public void Add(string request, Answer answer, long time)
    {
        if (_answers.TryAdd(request, answer))
            _order.Enqueue(request, time);
    }

    public void Forget(long before)
    {
        while (_order.TryPeek(out _, out long time) && time < before)
            _answers.Remove(_order.Dequeue());
    }
}
