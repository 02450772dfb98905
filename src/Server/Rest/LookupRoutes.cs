using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Server.Domain;

namespace Velmor.Server.Rest;

/// <summary>Single definitions, and what belongs to what. The game reads all definitions at once; this is for whoever makes it.</summary>
internal static class LookupRoutes
{
    public static void Map(IEndpointRouteBuilder app, GameContent content, Gifts gifts)
    {
        One("items", content.Items.GetValueOrDefault);
        One("slots", content.Slots.GetValueOrDefault);
        One("meta/building", content.Buildings.GetValueOrDefault);
        One("meta/quests", content.Quests.GetValueOrDefault);
        One("meta/recipe", content.Recipes.GetValueOrDefault);
        One("meta/tech", content.Techs.GetValueOrDefault);

        One("recipes/item", RecipesOf);
        One("buildings/item", item => content.Buildings.Values.Where(building => Offers(building).Any(RecipesOf(item).Contains)));
        One("recipes/building", building => content.Buildings.TryGetValue(building, out var found) ? Offers(found) : null);
        One("items/building", building => content.Buildings.TryGetValue(building, out var found)
            ? Offers(found).Select(recipe => content.Items.GetValueOrDefault(recipe.product.id)).OfType<ItemObject>()
            : null);

        Get("item_type", static _ => Enum.GetValues<ItemTypeE>().Select(static kind => new { id = (int)kind, name = kind.ToString() }));
        Get("prize/list", _ => gifts);
        Get("meta_single/settings", request => int.TryParse(request.Query["id"], out int number) ? content.SettingRecords.ElementAtOrDefault(number) : null);

        Recipe[] RecipesOf(int item) => [.. content.Recipes.Values.Where(recipe => recipe.product.id == item)];

        // Laboratories offer techs in the same list.
        IEnumerable<Recipe> Offers(Building_Config building) =>
            building.recipe.TakeWhile(static offer => offer.id != 0).Select(offer => content.Recipes.GetValueOrDefault(offer.id)).OfType<Recipe>();

        void One(string route, Func<int, object?> find) => Get(route + "/{id:int}", request => find(VillageRoutes.Number(request, "id")));

        void Get(string route, Func<HttpRequest, object?> find) => app.MapGet("api/public/" + route, context =>
            context.Response.Send(find(context.Request) is { } found ? Answer.Json(found) : Answer.Refused));
    }
}
