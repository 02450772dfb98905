/*
 * Takes the place of the network below the HTTP client. A request is first written down by Keep,
 * then waits at the gate if there is one, and only then gets the answer that the test has set.
 * Unless IsAway is set, the answer is marked as the game server's own.
 */
using System.Net;
using System.Net.Http;

namespace Velmor.Game.Tests.Net;

/// <summary>Stands in for the game server: keeps what it was sent and answers as the test says.</summary>
internal sealed class RecordingServer : HttpMessageHandler
{
    /// <summary>
    /// Requests may come in on other threads while a test reads the list, so it is only touched
    /// under this lock, and readers get a copy.
    /// </summary>
    private readonly Lock _lock = new();
    private readonly List<Sent> _requests = [];

    public Func<Sent, HttpResponseMessage> Answer { get; set; } = _ => Text("{}");

    /// <summary>Something else answers in the server's place.</summary>
    public bool IsAway { get; set; }

    /// <summary>While set, requests wait for it before they are answered.</summary>
    public TaskCompletionSource? Gate { get; set; }

    public IReadOnlyList<Sent> Requests
    {
        get
        {
            lock (_lock)
                return [.. _requests];
        }
    }

    public static HttpResponseMessage Text(string text, HttpStatusCode status = HttpStatusCode.OK, string? version = null)
    {
        var answer = new HttpResponseMessage(status) { Content = new StringContent(text) };
        // The version texts of the tests are no valid Server header, so they are added without a
        // check.
        if (version is not null)
            answer.Headers.TryAddWithoutValidation("Server", version);
        return answer;
    }

    protected override HttpResponseMessage Send(HttpRequestMessage request, CancellationToken stop) => Respond(request, Keep(request));

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        var sent = Keep(request);
        // The gate is read once: setting it to null lets later requests pass but does not free
        // this one. A request given up by its sender leaves through the stop token.
        if (Gate is { } gate)
            await gate.Task.WaitAsync(stop);
        return Respond(request, sent);
    }

    private HttpResponseMessage Respond(HttpRequestMessage request, Sent sent) => IsAway ? Answer(sent) : OwnAnswer.To(request, Answer(sent));

    /// <summary>
    /// The body is read here, since the content may be gone after the sending. A request without
    /// content is kept with an empty body.
    /// </summary>
    private Sent Keep(HttpRequestMessage request)
    {
        using var body = new StreamReader(request.Content?.ReadAsStream() ?? Stream.Null);
        var headers = request.Headers.NonValidated.ToDictionary(h => h.Key, h => h.Value.ToString(), StringComparer.OrdinalIgnoreCase);
        var sent = new Sent(request.Method.Method, request.RequestUri!.ToString(), body.ReadToEnd(), headers);
        lock (_lock)
            _requests.Add(sent);
        return sent;
    }

    internal sealed record Sent(string Verb, string Address, string Body, Dictionary<string, string> Headers);
}
