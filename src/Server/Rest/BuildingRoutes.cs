using Velmor.Rules.Definitions;
using Velmor.Server.Domain;
using static Velmor.Server.Rest.VillageRoutes;

namespace Velmor.Server.Rest;

/// <summary>What a player does with one building. Each route answers with the building as it then stands.</summary>
public static class BuildingRoutes
{
    public static void Map(PlayerRoutes routes)
    {
        Post("create", (turn, location, body) => Construction.Build(turn, location, body.Int("id"), body.Flag("rubies")));
        Post("upgrade", (turn, location, body) => Construction.Upgrade(turn.HavingSeen(location), location, body.Int("id"), body.Flag("rubies")));
        Post("research", (turn, location, body) => Research.Begin(turn.HavingSeen(location), location, body.Int("id")));
        Post("speedup", (turn, location, body) => Hurry.WithItem(turn.HavingSeen(location), location, body.Int("id")));
        Post("rubies", (turn, location, _) => Hurry.WithRubies(turn.HavingSeen(location), location));
        Post("make_item", (turn, location, body) => body.Text("action") == "make"
            ? Production.Start(turn, location, body.Int("id"))
            : Production.Order(turn, location, body.Int("id"), body.Int("multiplier"), body.Flag("rubies")));
        Post("cancel_item", (turn, location, _) => Production.CallOff(turn, turn.BuildingAt(location)));

        routes.Delete("api/village/building/delete", (turn, body) =>
        {
            int location = body.Int("location");
            Construction.Demolish(Own(turn, body).HavingSeen(location), location, body.Int("id"));
            turn.HaveChanged(location);
        });
        routes.Post("api/village/building/refresh", (turn, body) =>
        {
            var building = Own(turn, body).BuildingAt(body.Int("location"));
            return Describe(turn, building, Production.Collect(turn, building));
        });
        routes.Get("api/village/{village:int}/building/{building:int}", (turn, request) =>
        {
            int id = Number(request, "building");
            var building = PlayerRoutes.InOwnVillage(turn, Number(request, "village")).Player.Buildings.Values.FirstOrDefault(placed => placed.Id == id);
            return Describe(turn, building ?? throw new Refusal($"there is no building {id}"), []);
        });

        void Post(string route, Func<Turn, int, Body, Building> act) => routes.Post("api/village/building/" + route, (turn, body) =>
        {
            var building = act(Own(turn, body), body.Int("location"), body);
            turn.HaveChanged(building.Location);
            return Describe(turn, building, []);
        });
    }

    private static object Describe(Turn turn, Building building, List<Item> collected)
    {
        var record = StateRecords.Building(turn, building);
        return new
        {
            record.id,
            record.name,
            record.level,
            record.location,
            record.time,
            record.status,
            record.work_items,
            timestamps = building.Jobs.Select(job => job.End),
            baggage = new
            {
                storage = collected.GroupBy(item => StateRecords.ContainerOf(item.id)).Select(goods => StateRecords.Container(turn, goods.Key,
                    goods.GroupBy(item => item.id).Select(same => KeyValuePair.Create(same.Key, same.Sum(item => item.amount))))),
                // Without the player's name: clients look for the word of a refusal anywhere in this answer.
                user = new
                {
                    uuid = turn.Player.Uuid,
                    username = "",
                    skill_points = turn.Player.SkillPoints,
                    level = turn.Player.Level,
                    xp = turn.Player.Xp,
                    rubies = turn.Player.Rubies,
                },
            },
        };
    }
}
