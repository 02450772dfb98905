using System.Net;
using System.Net.Http;
using Velmor.Game.Tests.Net;
using Velmor.Rules.Records;

namespace Velmor.EndToEnd.Tests;

/// <summary>Sits on the line to the server and says of some requests what the server answers to them.</summary>
internal sealed class Meddler() : DelegatingHandler(new SocketsHttpHandler { UseProxy = false })
{
    private readonly List<string> _passed = [];

    /// <summary>By the end of the address; an answer of null is a connection that breaks.</summary>
    public Dictionary<string, string?> Answers { get; } = [];

    /// <summary>What the status names as the lowest client version that the server takes.</summary>
    public string? Version { get; set; }

    /// <summary>What a proxy writes over the server's own name; only the status itself tells the version then.</summary>
    public string? Proxy { get; set; }

    /// <summary>The server is of a time when its answers bore no mark yet.</summary>
    public bool IsOld { get; set; }

    /// <summary>Addresses that the server got to see.</summary>
    public string[] Passed
    {
        get
        {
            lock (_passed)
                return [.. _passed];
        }
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        string address = request.RequestUri!.AbsolutePath;
        if (Answers.Keys.FirstOrDefault(address.EndsWith) is { } route)
        {
            return Answers[route] is { } text
                ? OwnAnswer.To(request, new(text == AnswerMark.Fault ? HttpStatusCode.InternalServerError : HttpStatusCode.OK)
                {
                    Content = new StringContent(text),
                })
                : throw new HttpRequestException("The line is dead.");
        }
        lock (_passed)
            _passed.Add(address);
        var answer = await base.SendAsync(request, stop).ConfigureAwait(false);
        if (Version is not null)
        {
            answer.Headers.Remove("Server");
            answer.Headers.TryAddWithoutValidation("Server", Proxy ?? "velmor:" + Version);
            if (Proxy is not null && address.EndsWith("public/status"))
                return OwnAnswer.To(request, new(HttpStatusCode.OK) { Content = new StringContent($$"""{"app_version":"{{Version}}"}""") });
        }
        if (IsOld)
            answer.Headers.Remove(AnswerMark.Header);
        return answer;
    }
}
