using System.Net.Http;
using System.Security.Authentication;
using System.Text;

namespace Velmor.Net;

/// <summary>Tells from a failure that the server's address begins with http where it should with https, or the other way round.</summary>
internal static class OtherScheme
{
    /// <returns>What is spoken there instead; null when the failure is another one.</returns>
    public static string? In(Exception error) =>
        // A wrong certificate is the same kind of error: only the words tell that the answer was not even encrypted.
        error is HttpRequestException { InnerException: AuthenticationException { InnerException: null } cause } && cause.Message.Contains("frame size")
            ? Uri.UriSchemeHttp
            : null;

    /// <param name="asked">The address before any redirection.</param>
    /// <param name="body">Of an answer that is not the game server's.</param>
    /// <inheritdoc cref="In(Exception)"/>
    public static string? In(HttpResponseMessage response, string asked, byte[] body)
    {
        if (asked.StartsWith("https:", StringComparison.OrdinalIgnoreCase))
            return null;
        // The line of a hotel sends everybody on, too, but to a page of its own.
        bool isSentOn = response.RequestMessage?.RequestUri is { Scheme: "https" } end && end.Host == new Uri(asked).Host;
        // Each proxy says it in its own words, but always names what it wants.
        bool isComplaint = (int)response.StatusCode == 400 && Encoding.ASCII.GetString(body) is var words && (words.Contains("HTTPS") || words.Contains("SSL"));
        return isSentOn || isComplaint ? Uri.UriSchemeHttps : null;
    }
}
