using System.Net.Http;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Web = System.Net.Http;

namespace Velmor.Net;

/// <summary>
/// Tells a server that is away from one that the game keeps away from, since it cannot prove who it is. Both are silent.
/// </summary>
internal static class ServerCertificate
{
    private const double Patience = 5;

    /// <returns>Whether that is why the server is silent. The log has the reason.</returns>
    public static async Task<bool> IsRefused(string server)
    {
        if (!server.StartsWith("https:", StringComparison.OrdinalIgnoreCase))
            return false;
        using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(Patience), Time.Clock);
        using var web = new Web.HttpClient(new SocketsHttpHandler { UseProxy = false });
        try
        {
            using var answer = await web.GetAsync(server, HttpCompletionOption.ResponseHeadersRead, timeout.Token);
            return false;
        }
        catch (HttpRequestException error) when (error.HttpRequestError == HttpRequestError.SecureConnectionError)
        {
            Log.Error($"{server} is not trusted: {error.GetBaseException().Message}");
            return true;
        }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException)
        {
            return false;
        }
    }
}
