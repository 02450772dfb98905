using System.Net;
using System.Net.Http;
using Velmor.Rules.Records;

namespace Velmor.EndToEnd.Tests;

/// <summary>
/// A proxy whose server comes and goes: the first answer to each request is somebody else's, of another kind each time.
/// The server has heard one half of these requests all the same.
/// </summary>
/// <param name="first">Which kind begins.</param>
internal sealed class Strangers(int first) : DelegatingHandler(new SocketsHttpHandler { UseProxy = false })
{
    private const string Page = "<html><body>Back soon</body></html>";

    private static readonly (HttpStatusCode Status, string Text)[] s_answers =
    [
        (HttpStatusCode.BadGateway, Page), (HttpStatusCode.ServiceUnavailable, ""), (HttpStatusCode.TooManyRequests, "slow down"),
        (HttpStatusCode.OK, ""), (HttpStatusCode.OK, Page), (HttpStatusCode.OK, "{}"), (HttpStatusCode.OK, "[{\"id\":"),
    ];

    private readonly HashSet<string> _met = [];
    private int _next = first;

    /// <summary>Every kind, heard and unheard.</summary>
    public static int Kinds => 2 * s_answers.Length;

    public int Met => _met.Count;

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        int kind = -1;
        lock (_met)
        {
            if (request.Headers.TryGetValues(RequestIds.Header, out var ids) && _met.Add(ids.Single()))
                kind = _next++;
        }
        if (kind >= 0 && kind / s_answers.Length % 2 == 0)
            return Answer(kind);
        var answer = await base.SendAsync(request, stop).ConfigureAwait(false);
        if (kind < 0)
            return answer;
        answer.Dispose();
        return Answer(kind);
    }

    private static HttpResponseMessage Answer(int kind)
    {
        var (status, text) = s_answers[kind % s_answers.Length];
        return new(status) { Content = new StringContent(text) };
    }
}
