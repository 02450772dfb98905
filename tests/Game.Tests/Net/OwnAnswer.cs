using System.Net.Http;
using Velmor.Rules.Records;

namespace Velmor.Game.Tests.Net;

internal static class OwnAnswer
{
    /// <summary>Makes this an answer that counts: one by the game server itself.</summary>
    public static HttpResponseMessage To(HttpRequestMessage request, HttpResponseMessage answer)
    {
        if (request.Headers.TryGetValues(RequestIds.Header, out var ids))
            answer.Headers.Add(AnswerMark.Header, AnswerMark.Of(ids.Single(), answer.Content.ReadAsByteArrayAsync().Result.Length));
        return answer;
    }
}
