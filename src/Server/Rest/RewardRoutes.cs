using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Server.Domain;

namespace Velmor.Server.Rest;

/// <summary>Daily tasks, the daily sign-in, balloons, chests and the wheel.</summary>
public static class RewardRoutes
{
    private static readonly string[] s_kinds = ["", "item", "market", "fight", "island", "ship", "underground"];

    public static void Map(PlayerRoutes routes, Gifts gifts)
    {
        routes.Post("api/user/daily_event_start", (turn, body) =>
        {
            DailyTasks.Start(turn, body.Int("id"));
            return Tasks(turn);
        });
        routes.Post("api/user/daily_event_end", (turn, body) => DailyTasks.End(turn, body.Int("id")));

        routes.GetAction("api/user/prize", (turn, request) =>
        {
            bool signIn = request.Query["login"] == "true";
            bool newDay = signIn && DailyTasks.BeginDay(turn);
            var gift = signIn ? null : gifts.TakeBalloon(turn);
            return new
            {
                login_time = newDay ? turn.Now : 0,
                timestamp = turn.Player.NextBalloon,
                login_prize_id = gift is null ? 0 : 1,
                prize = new
                {
                    xp = gift?.Xp ?? 0,
                    rubies = gift?.Rubies ?? 0,
                    tech = Array.Empty<int>(),
                    items = gift?.Items ?? [],
                    recipes = Array.Empty<int>(),
                },
                prize_type = "",
                day_prize_id = 0,
                prize_of_day = 0,
                login_day = 0,
            };
        });
        routes.Post("api/user/chest", (turn, body) =>
        {
            var gift = gifts.OpenChest(turn, body.Int("value"));
            return new { items = gift.Items, xp = gift.Xp };
        });

        routes.Get("api/user/wheel", (turn, _) => WheelOf(turn));
        routes.Post("api/user/wheel/visit", (turn, _) =>
        {
            Wheel.Visit(turn);
            return WheelOf(turn);
        });
        routes.Post("api/user/wheel/spin", (turn, _) =>
        {
            var (slice, place) = Wheel.Spin(turn, gifts.Wheel);
            return new WheelDraw { slice = slice, place = place, spins = turn.Amount(TokenIds.TokenSpinWheel) };
        });

        WheelState WheelOf(Turn turn) => new()
        {
            slices = gifts.Wheel,
            spins = turn.Amount(TokenIds.TokenSpinWheel),
            next_spin = turn.Player.NextSpin,
            won = [.. Wheel.Unclaimed(turn)],
        };
    }

    public static BulkDailyEvents Tasks(Turn turn)
    {
        var tasks = turn.Player.Tasks;
        return new BulkDailyEvents
        {
            item = Task(1),
            market = Task(2),
            fight = Task(3),
            island = Task(4),
            ship = Task(5),
            underground = Task(6),
            event_count = tasks.Given.Values.Sum(),
            item_event_count = tasks.Given.GetValueOrDefault(1),
            market_event_count = tasks.Given.GetValueOrDefault(2),
            fight_event_count = tasks.Given.GetValueOrDefault(3),
            island_event_count = tasks.Given.GetValueOrDefault(4),
            ship_event_count = tasks.Given.GetValueOrDefault(5),
            underground_event_count = tasks.Given.GetValueOrDefault(6),
        };

        BulkDailyEvent? Task(int kind) => tasks.Running.TryGetValue(kind, out var task) ? Describe(kind, task) : null;
    }

    private static BulkDailyEvent Describe(int kind, DailyTask task)
    {
        BulkDailyEventCounterO[] Counters(int amount) => task.IsCounted ? [new() { id = task.Goal, amount = amount }] : [];
        BulkDailyEventItemO[] Items(int amount) => task.IsCounted ? [] : [new() { id = task.Goal, amount = amount }];
        return new BulkDailyEvent
        {
            id = task.Index,
            event_type = s_kinds[kind],
            output = new() { xp = task.Xp, items = [.. task.Items.Select(item => new BulkDailyEventItemO { id = item.id, amount = item.amount })] },
            // Clients read the list of counters whenever there is one, even an empty one.
            stop_requirements = new() { counters = task.IsCounted ? Counters(task.To) : null, items = task.IsCounted ? null : Items(task.To) },
            state = new() { counters = Counters(task.From), items = Items(task.From) },
        };
    }
}
