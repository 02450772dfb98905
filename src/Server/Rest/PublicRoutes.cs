using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Routing;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;

namespace Velmor.Server.Rest;

/// <summary>What is the same for every player: the server's status and the game's definitions, written out once.</summary>
public static class PublicRoutes
{
    private const int UserLimit = 1000;

    public static void Map(IEndpointRouteBuilder app, Players players, GameContent content, GameServerOptions options)
    {
        string clientVersion = options.LowestClientVersion;
        app.MapGet("api/public/status", context => context.Response.Send(Answer.Json(new GetServerStatusResponse
        {
            server_version = clientVersion,
            app_version = clientVersion,
            user_count = players.Known.Count,
            user_limit = UserLimit,
            ver_urls = new Ver_urls
            {
                versions = options.PublicAddress is { } address ? [new Versions { ver = clientVersion, server = address }] : [],
            },
        })));

        Map("meta/all", content.Grouped());
        Map("slots", content.Slots);
        Map("meta/techs", content.Techs.Values);
        Map("meta/fights", content.Fights.Values);
        Map("meta/recipes", content.Recipes.Values);
        Map("meta/quests", content.Quests.Values);
        Map("meta/buildings", content.Buildings.Values);
        Map("buildings/meta", content.Buildings.Values);

        var items = Answer.Json(content.Items.Values).Packable();
        app.MapGet("api/public/items", context =>
        {
            string? type = context.Request.Query["type"];
            var answer = string.IsNullOrEmpty(type) ? items
                : Enum.TryParse<ItemTypeE>(type, ignoreCase: true, out var kind)
                    ? Answer.Json(content.Items.Values.Where(item => item.type_id == (int)kind))
                    : Answer.Refused;
            return context.Response.Send(answer);
        });

        void Map(string route, object records)
        {
            var answer = Answer.Json(records).Packable();
            app.MapGet("api/public/" + route, context => context.Response.Send(answer));
        }
    }
}
