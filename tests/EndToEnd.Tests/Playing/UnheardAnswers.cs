using System.Net.Http;

namespace Velmor.EndToEnd.Tests;

/// <summary>The server gets every request, but the game dies before it hears any answer.</summary>
internal sealed class UnheardAnswers() : DelegatingHandler(new SocketsHttpHandler { UseProxy = false })
{
    private readonly TaskCompletionSource<HttpResponseMessage> _never = new();

    /// <summary>The server has answered.</summary>
    public bool IsAnswered { get; private set; }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        using (await base.SendAsync(request, CancellationToken.None).ConfigureAwait(false))
            IsAnswered = true;
        return await _never.Task.ConfigureAwait(false);
    }
}
