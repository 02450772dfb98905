using System.Diagnostics.CodeAnalysis;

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
}
