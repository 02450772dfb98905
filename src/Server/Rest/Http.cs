using System.Text;
using System.Text.Json;
using Microsoft.AspNetCore.Http;
using Velmor.Rules.Records;

namespace Velmor.Server.Rest;

internal static class Http
{
    private const string Scheme = "Bearer ";
    private const string Packing = "gzip";
    private const int Piece = 1 << 14;

    /// <summary>The longest lists, of 500 entries, have fewer.</summary>
    private const int MostPieces = 10_000;

    /// <summary>The session token, or an empty text.</summary>
    public static string Token(this HttpRequest request) =>
        request.Headers.Authorization.FirstOrDefault() is { } header && header.StartsWith(Scheme, StringComparison.OrdinalIgnoreCase)
            ? header[Scheme.Length..].Trim()
            : "";

    /// <summary>What the client calls this request; null when it doesn't, or in letters that no answer could repeat.</summary>
    public static string? Id(this HttpRequest request) =>
        request.Headers[RequestIds.Header].FirstOrDefault() is { } id && RequestIds.Fits(id) ? id : null;

    /// <summary>The client asked for this before, so long ago that nobody knows any more whether it was done.</summary>
    public static bool IsForgotten(this HttpRequest request, long now) =>
        request.Id() is { } id && request.FirstAsked() is { } asked && !AnswerMemory.ReachesBack(id, asked, now);

    /// <summary>When the client asked for this before; null for what it asks the first time.</summary>
    public static long? FirstAsked(this HttpRequest request) => request.TimeIn(RequestIds.FirstAskedHeader);

    /// <summary>When the player pressed; older games tell it only of what they ask for again.</summary>
    public static long? Pressed(this HttpRequest request) => request.TimeIn(RequestIds.PressedHeader) ?? request.FirstAsked();

    private static long? TimeIn(this HttpRequest request, string header) => long.TryParse(request.Headers[header], out long time) ? time : null;

    /// <summary>Null for what is no JSON, or has more in it than any request of a game.</summary>
    public static async Task<JsonDocument?> ReadJson(this HttpRequest request)
    {
        var body = await request.ReadBody();
        return CountPieces(body.Span, MostPieces) is > 0 and <= MostPieces ? JsonDocument.Parse(body) : null;
    }

    public static async Task<ReadOnlyMemory<byte>> ReadBody(this HttpRequest request)
    {
        // What the client announces is no reason yet to make room for it.
        using var body = new MemoryStream((int)Math.Min(request.ContentLength ?? 0, GameServer.LargestBody));
        await request.Body.CopyToAsync(body);
        var read = body.GetBuffer().AsMemory(0, (int)body.Length);
        return read.Span.StartsWith(Encoding.UTF8.Preamble) ? read[Encoding.UTF8.Preamble.Length..] : read;
    }

    /// <summary>
    /// How many pieces the JSON falls into: a value, a name, an end each. Parsed, each takes many times its own length, so they
    /// are counted before. 0 when it is no JSON; just above <paramref name="most"/> when there are more.
    /// </summary>
    public static int CountPieces(ReadOnlySpan<byte> json, int most)
    {
        int count = 0;
        var reader = new Utf8JsonReader(json);
        try
        {
            while (count <= most && reader.Read())
                count++;
            return count;
        }
        catch (JsonException)
        {
            return 0;
        }
    }

    /// <summary>A member of an object. JSON can spell names with half a character in them, over which the look-up stumbles.</summary>
    public static bool TryFind(this JsonElement json, string name, out JsonElement value)
    {
        value = default;
        try
        {
            return json.ValueKind == JsonValueKind.Object && json.TryGetProperty(name, out value);
        }
        catch (InvalidOperationException)
        {
            return false;
        }
    }

    public static async Task Send(this HttpResponse response, Answer answer)
    {
        response.StatusCode = answer.Status;
        response.ContentType = "application/json";
        var body = answer.Body;
        if (answer.Packed is { } packed)
        {
            response.Headers.Vary = "Accept-Encoding";
            if (response.HttpContext.Request.Headers.AcceptEncoding.ToString().Contains(Packing, StringComparison.OrdinalIgnoreCase))
                (body, response.Headers.ContentEncoding) = (packed.Value, Packing);
        }
        response.ContentLength = body.Length;
        if (response.HttpContext.Request.Id() is { } request)
            response.Headers[AnswerMark.Header] = AnswerMark.Of(request, answer.Body.Length);
        // In pieces: each line would hold a whole copy for somebody who does not read.
        for (int sent = 0; sent < body.Length; sent += Piece)
            await response.Body.WriteAsync(body.AsMemory(sent, Math.Min(Piece, body.Length - sent)));
    }
}
