namespace Velmor.Rules.Records;

/// <summary>
/// Tells the server's own answers from those of whatever stands between it and a player: a proxy while the server
/// restarts, or the sign-in page of a hotel. It names the request that is answered, and shows an answer that was cut off.
/// </summary>
public static class AnswerMark
{
    public const string Header = "Velmor-Answer";

    /// <summary>The text of an answer that judges nothing: the server itself has failed at the request.</summary>
    public const string Fault = "server error";

    public static string Of(string request, int length) => $"{request} {length}";
}
