using System.Diagnostics.CodeAnalysis;
using Velmor.Rules.Records;

namespace Velmor.Net;

public static class ServerAnswers
{
    /// <summary>
    /// The server said no, or nothing at all. It says no in words; a record is an agreement, whatever error words the
    /// names in it may hold.
    /// </summary>
    public static bool IsRefusal([NotNullWhen(false)] this string? answer) =>
        answer is null || (!answer.StartsWith('{') && !answer.StartsWith('[') && answer.Contains("rror", StringComparison.Ordinal))
        || answer.StartsWith("{\"error\"", StringComparison.Ordinal);

    /// <summary>The server has decided, be it for or against. Else nobody knows why not, and the same may be asked again.</summary>
    public static bool IsJudged([NotNullWhen(true)] this string? answer) => answer is not (null or AnswerMark.Fault);
}
