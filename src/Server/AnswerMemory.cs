namespace Velmor.Server;

/// <summary>
/// The answers of the last minutes. A client that heard nothing asks again, for up to five minutes; what it asked for
/// may have happened the first time.
/// </summary>
internal sealed class AnswerMemory
{
    public const int Seconds = 600;

    private readonly Dictionary<string, Answer> answers = [];
    private readonly Queue<(string Request, long Time)> order = [];

    public Answer? Find(string request) => answers.GetValueOrDefault(request);

    public void Add(string request, Answer answer, long time)
    {
        if (answers.TryAdd(request, answer))
            order.Enqueue((request, time));
        while (order.TryPeek(out var oldest) && oldest.Time < time - Seconds)
            answers.Remove(order.Dequeue().Request);
    }
}
