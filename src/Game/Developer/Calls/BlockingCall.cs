using System.Net.Http;
using System.Text;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Net;
using Velmor.Rules.Records;

namespace Zurazar;

/// <summary>
/// A request that blocks its thread until the answer is there, for callers that cannot await. It is sent once.
/// The main thread may stand still meanwhile, so nothing here may need it.
/// </summary>
public abstract class BlockingCall<TRequest>(string route) where TRequest : notnull
{
    private readonly string _address = HttpClient.Hostname + route;
    private readonly string _token = HttpClient.Token;

    /// <summary>What it sends and hears is a key to an account, and is written down nowhere.</summary>
    private bool IsSecret => route.StartsWith("login/", StringComparison.Ordinal);

    /// <summary>True with the answer's text in <paramref name="response"/>; false leaves that as it was.</summary>
    public bool Send(TRequest request, ref string response)
    {
        var body = Write(request);
        var number = BlockingRecord.Begin(IsSecret ? "" : body);
        try
        {
            using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(20), Time.Clock);
            using var message = new HttpRequestMessage(HttpMethod.Post, _address)
            {
                Content = new StringContent(body, Encoding.UTF8, "application/json"),
            };
            message.Headers.ConnectionClose = true;
            message.Headers.TryAddWithoutValidation("User-Agent", HttpClient.UserAgent);
            message.Headers.TryAddWithoutValidation("Authorization", "Bearer " + _token);
            string id = Guid.NewGuid().ToString("N");
            message.Headers.TryAddWithoutValidation(RequestIds.Header, id);
            using var answer = HttpClient.SendBlocking(message, timeout.Token);
            using var content = new MemoryStream();
            answer.Content.ReadAsStream(timeout.Token).CopyTo(content);
            if (!HttpClient.IsOwn(answer, id, (int)content.Length))
                throw new HttpRequestException($"{answer.StatusCode}, and not from the game server");
            var text = Encoding.UTF8.GetString(content.ToArray());
            BlockingRecord.End(number, answer.StatusCode.ToString());
            if (answer.IsSuccessStatusCode)
            {
                if (HttpClient.VersionOf(answer) is { } version)
                    MainThread.Post(() => HttpClient.TakeVersion(version));
                response = text;
                return true;
            }
            Log.Error($"{GetType().Name} code: {answer.StatusCode}, message: {(IsSecret ? "" : text)}");
        }
        catch (Exception error)
        {
            Log.Error($"exception: {error.Message}");
            WebExceptionReseter.Raise(error.Message);
            BlockingRecord.End(number, error.Message);
        }
        return false;
    }

    protected virtual string Write(TRequest request) => HttpClient.Write(request);
}
