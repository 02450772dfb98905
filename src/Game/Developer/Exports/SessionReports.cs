using System.Text;
using Velmor.Rules;

namespace Velmor.Developer;

/// <summary>The reports of each run of the game in their order, from an export of what the service received.</summary>
internal static class SessionReports
{
    /// <param name="version">Part of the tag of every report that counts.</param>
    /// <param name="type">Another part of it.</param>
    public static string Group(string export, string version = "", string type = "")
    {
        var text = new StringBuilder();
        foreach (var session in GameJson.Read<Export>(export.Split('\n')[0]).Data
            .Where(report => report.Email.Contains(version, StringComparison.Ordinal) && report.Email.Contains(type, StringComparison.Ordinal))
            .OrderBy(static report => report.Id).GroupBy(static report => Split(report.Email).Session))
        {
            text.Append($"=================\n{session.Key}\n");
            foreach (var report in session)
                text.Append(Split(report.Email).Type).Append('\n');
        }
        return text.ToString();
    }

    /// <summary>The tag of a report: its type, which may have two words, version and session.</summary>
    internal static (string Type, string Session) Split(string tag) => tag.Split('_') switch
    {
        [var first, var second, _, var session, ..] => ($"{first}_{second}", session),
        [var type, _, var session] => (type, session),
        _ => ("", ""),
    };

    private sealed record Export(Report[] Data);

    private sealed record Report(int Id, string Email);
}
