using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Velmor.Rules.Records;
using Velmor.Server.Domain;
using Velmor.Server.LaneFight;

namespace Velmor.Server.Rest;

/// <summary>
/// Maps the routes that act for a signed-in player. A handler returns the record to answer with, or null for a plain
/// "ok"; it refuses with a <see cref="Refusal"/>.
/// </summary>
public sealed class PlayerRoutes(IEndpointRouteBuilder app, Players players, Tickets tickets)
{
    /// <summary>An action: sent again with the same id, it has its effect once.</summary>
    public void Post(string route, Func<Turn, Body, object?> handle) => Map("POST", route, handle, isAction: true);

    public void Post(string route, Action<Turn, Body> handle) => Post(route, Answering(handle));

    /// <summary>An action that changes others, too; which ones follows from what was sent.</summary>
    public void PostWith(Func<Body, int[]> others, string route, Func<Turn, Body, object?> handle) => Map("POST", route, handle, isAction: true, others);

    public void Delete(string route, Action<Turn, Body> handle) => Map("DELETE", route, Answering(handle), isAction: true);

    /// <summary>A question that happens to be posted.</summary>
    public void Ask(string route, Func<Turn, Body, object?> handle) => Map("POST", route, handle, isAction: false);

    public void Get(string route, Func<Turn, HttpRequest, object?> handle) =>
        app.MapGet(route, context => Run(context, isAction: false, turn => handle(turn, context.Request)));

    /// <summary>A question that gives the player something, once.</summary>
    public void GetAction(string route, Func<Turn, HttpRequest, object?> handle) =>
        app.MapGet(route, context => Run(context, isAction: true, turn => handle(turn, context.Request)));

    /// <summary>The turn, if the village that the client names is the player's own.</summary>
    public static Turn InOwnVillage(Turn turn, int village) =>
        village != 0 && village == turn.Player.VillageId ? turn : throw new Refusal($"village {village} is not this player's");

    private static Func<Turn, Body, object?> Answering(Action<Turn, Body> handle) => (turn, body) =>
    {
        handle(turn, body);
        return null;
    };

    private void Map(string verb, string route, Func<Turn, Body, object?> handle, bool isAction, Func<Body, int[]>? others = null) =>
        app.MapMethods(route, [verb], async context =>
        {
            using var json = await context.Request.ReadJson();
            var body = new Body(json?.RootElement ?? default);
            await Run(context, isAction, turn => handle(turn, body), others?.Invoke(body) ?? []);
        });

    private async Task Run(HttpContext context, bool isAction, Func<Turn, object?> handle, params int[] others)
    {
        bool isBehind = false;
        var session = await players.FindSession(context.Request.Token());
        if (session is not null)
            context.Response.Headers[GameServer.TicketHeader] = tickets.For(session);
        var answer = session is { Player: var player }
            ? await players.Act(player, isAction ? context.Request.Id() : null, isAction, turn => Do(turn) switch
            {
                null => Answer.Done,
                Answer ready => ready,
                var record => Answer.Json(record),
            }, others)
            : Answer.Stranger;
        if (isBehind)
            context.Response.Headers[GameServer.NewsHeader] = "1";
        await context.Response.Send(answer);

        object? Do(Turn turn)
        {
            turn.Seen = SeenRecord.Parse(context.Request.Headers[SeenRecord.Header].FirstOrDefault());
            turn.Asked = (int)Math.Clamp(context.Request.Pressed() ?? turn.Now, 0, turn.Now);
            isBehind = turn.Seen is not null && turn.Programs.IsBehind(turn.Seen);
            return isAction && context.Request.IsForgotten(turn.Now) ? Answer.Failed : handle(turn);
        }
    }
}
