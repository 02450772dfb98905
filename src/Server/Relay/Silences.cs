namespace Velmor.Server.Relay;

/// <summary>
/// Keeps those who were told no from asking again at once. A no counts only where there was a question: who turns back from a
/// fight that he had agreed to silences nobody.
/// </summary>
internal sealed class Silences(TimeProvider clock)
{
    private static readonly TimeSpan s_length = TimeSpan.FromMinutes(5);

    /// <summary>Who has asked whom, and whether the answer was no. Neither matters for longer than a silence.</summary>
    private readonly Dictionary<(int Asker, int Asked), (bool IsNo, DateTimeOffset Until)> _questions = [];
    private DateTimeOffset _tidyAt;

    /// <returns>False: the other has just said no.</returns>
    public bool MayAsk(int asker, int asked)
    {
        var now = clock.GetUtcNow();
        lock (_questions)
        {
            if (_questions.TryGetValue((asker, asked), out var before) && before.IsNo && now < before.Until)
                return false;
            if (now >= _tidyAt)
            {
                foreach (var (pair, _) in _questions.Where(question => question.Value.Until <= now).ToArray())
                    _questions.Remove(pair);
                _tidyAt = now + s_length;
            }
            _questions[(asker, asked)] = (false, now + s_length);
            // Whoever asks himself has thought better of his no.
            _questions.Remove((asked, asker));
            return true;
        }
    }

    /// <returns>False: there was no question, or the same no has answered it already.</returns>
    public bool Answer(int asker, int asked, bool isNo)
    {
        lock (_questions)
        {
            if (!_questions.Remove((asker, asked), out var question))
                return false;
            if (isNo)
                _questions[(asker, asked)] = question.IsNo ? question : (true, clock.GetUtcNow() + s_length);
            return !(isNo && question.IsNo);
        }
    }
}
