using System.Net.Http;
using Velmor.Rules.Records;

namespace Velmor.EndToEnd.Tests;

/// <summary>A bad line: the server gets every request, but its first answer to each never arrives.</summary>
internal sealed class LostAnswers : DelegatingHandler
{
    private readonly HashSet<string> _heard = [];

    public LostAnswers() : base(new SocketsHttpHandler { UseProxy = false }) { }

    /// <summary>Happens between the loss and the next attempt.</summary>
    public Action? Lost { get; set; }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        var answer = await base.SendAsync(request, stop).ConfigureAwait(false);
        lock (_heard)
        {
            if (!_heard.Add(request.Headers.GetValues(RequestIds.Header).Single()))
                return answer;
        }
        answer.Dispose();
        Lost?.Invoke();
        throw new HttpRequestException("The answer was lost.");
    }
}
