using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Rules.World;
using Velmor.Server.Domain;

namespace Velmor.Server.Rest;

/// <summary>Writes a player's state as the records that clients read.</summary>
public static class StateRecords
{
    /// <summary>Holds what no building shows piece by piece: gold, tokens, speed-ups, icons, counters.</summary>
    private const int Purse = BuildingIds.Bank;

    public static Bulk Bulk(Turn turn) => new()
    {
        Village = Village(turn),
        storage = Storage(turn),
        user = User(turn),
        user_events = RewardRoutes.Tasks(turn),
        user_counters = Counters(turn),
        raid_result = turn.Player.LastRaid ?? new(),
        pirates = turn.Player.Pirates is { } visit ? new() { arrives = visit.Arrives, leaves = visit.Leaves } : new(),
        trade_ships = [.. turn.Player.TradeShips.Select(ship => new BulkTradeShip
        {
            type = ship.Key,
            docked = ship.Value.IsDocked,
            time = ship.Value.Until,
            requests = [.. ship.Value.Requests],
        })],
    };

    public static BulkVillage Village(Turn turn) => new()
    {
        id = turn.Player.VillageId,
        name = "Zona 1",
        user_id = turn.Player.Id,
        timestamp = turn.Now,
        status = "idle",
        level = turn.Player.Level,
        type_id = 1,
        slots = new BulkSlots { unlocked = [.. turn.Player.Slots] },
        buildings = turn.Player.Buildings.Values.ToDictionary(building => building.Location, building => Building(turn, building)),
        ships = turn.Player.Ships.ToDictionary(ship => ship.Key, ship => Ship(turn, ship.Key, ship.Value)),
        village_unit_slots = turn.Player.Guards.Keys.Where(slot => slot <= Formations.AvatarPlace)
            .ToDictionary(slot => slot, slot => new BulkUnitSlot { id = slot, location = slot }),
    };

    public static BulkBuilding Building(Turn turn, Building building) => new()
    {
        id = building.Id,
        name = turn.Definition(building).name,
        time = building.Status == BuildingStatus.Researching ? building.Jobs[0].End : building.Time,
        level = building.Level,
        status = building.Status.ToString().ToLowerInvariant(),
        location = building.Location,
        work_items = [.. building.Jobs.Select(job => Job(turn, building, job))],
    };

    public static BulkShips Ship(Turn turn, int dock, Ship ship) => new()
    {
        id = dock,
        dock = dock,
        name = $"Ship {dock}",
        level = ship.Level,
        time = ship.Arrival,
        status = ship.Arrival > turn.Now ? "traveling" : "docked",
        location = ship.ToMarket ? "market" : "village",
        capacity = ShipRules.RoomOf(ship.Level),
        items = [.. ship.Cargo.Select(item => new MarketItem { id = item.Key, amount = item.Value })],
    };

    public static BulkStorage[] Storage(Turn turn)
    {
        var items = turn.Player.Items.Where(item => item.Value != 0).ToLookup(item => ContainerOf(item.Key));
        return
        [
            Container(turn, BuildingIds.MainStorage, items[BuildingIds.MainStorage]),
            Container(turn, BuildingIds.Garrison, items[BuildingIds.Garrison]),
            // The client shows the battle points from here, though they are a counter.
            Container(turn, Purse, items[Purse].Append(new(CounterIds.CounterPowerPoints, turn.Amount(CounterIds.CounterPowerPoints)))),
        ];
    }

    /// <summary>A storage record that holds just these goods.</summary>
    public static BulkStorage Container(Turn turn, int container, IEnumerable<KeyValuePair<int, int>> items)
    {
        var data = items.ToDictionary(item => item.Key, item => new BulkStorageData
        {
            id = item.Key,
            name = ItemName(turn, item.Key),
            amount = item.Value,
        });
        int level = turn.FinishedLevels(container) - 1;
        return new BulkStorage
        {
            id = container,
            type_id = container,
            container_id = container,
            sum = (int)Math.Min(int.MaxValue, data.Values.Sum(item => (long)item.amount)),
            capacity = turn.Content.Buildings.ContainsKey(container) ? turn.Skilled(container).StoreCapacity(level) : 0,
            data = data,
        };
    }

    public static int ContainerOf(int item) => StoreRules.KeeperOf(item) is > 0 and var store ? store : Purse;

    public static BulkUser User(Turn turn)
    {
        var player = turn.Player;
        return new BulkUser
        {
            id = player.Id,
            uuid = player.Uuid,
            username = player.Name,
            friend_id = player.FriendCode,
            level = player.Level,
            xp = player.Xp,
            rubies = player.Rubies,
            skill_points = player.SkillPoints,
            skills = player.Skills.ToDictionary(skill => skill.Key, skill => new BulkUserSkills
            {
                id = skill.Key,
                name = turn.Content.Skills.GetValueOrDefault(skill.Key)?.name ?? "",
                level = skill.Value.Level,
                points = skill.Value.Points,
            }),
            tech = player.Techs.ToDictionary(tech => tech.Key, tech => new BulkUserTech
            {
                id = tech.Key,
                name = TechName(turn, tech.Key),
                level = tech.Value,
            }),
            recipes = player.Recipes.ToDictionary(recipe => recipe, recipe => new BulkUserRecipe
            {
                id = recipe,
                name = turn.Content.Recipes.GetValueOrDefault(recipe)?.name ?? "",
            }),
            quest = player.Quests.ToDictionary(quest => quest.Key, quest => new BulkUserQuests
            {
                id = quest.Key,
                status = quest.Value.Collected ? QuestRecords.Collected : QuestRecords.Started,
                progress = quest.Value.Progress,
                start_state = quest.Value.Start,
            }),
            fight = player.Fights.ToDictionary(fight => fight.Key, fight => new BulkUserFights
            {
                id = fight.Key,
                amount = fight.Value.Amount,
                fightType = fight.Value.Type,
            }),
            unit_stats = Statistics(turn),
        };
    }

    public static BulkUnitsStats Statistics(Turn turn)
    {
        var statistics = turn.Player.Statistics;
        return new BulkUnitsStats
        {
            match_won = statistics.Won,
            match_lost = statistics.Lost,
            unit_stats = statistics.Units,
            match_count = statistics.Won + statistics.Lost + statistics.Drawn,
        };
    }

    public static BulkCounters[] Counters(Turn turn) =>
        [.. turn.Player.Counters.Select(counter => new BulkCounters { id = counter.Key, amount = counter.Value })];

    /// <summary>A place of the village's defence. It holds one kind at most.</summary>
    public static UnitSlot Slot(Turn turn, int location, Guard guard) => new()
    {
        id = location,
        type_id = guard.Item,
        container_id = Formations.IsForSpells(location) ? 2 : 1,
        slot_id = location > Formations.AvatarPlace ? 0 : location,
        sslot_id = location > Formations.AvatarPlace ? location : 0,
        sum = guard.Amount,
        capacity = 1,
        data = guard.Amount == 0 ? [] : new()
        {
            [guard.Item] = new BulkStorageData { id = guard.Item, name = ItemName(turn, guard.Item), amount = guard.Amount },
        },
    };

    private static BulkWorkItems Job(Turn turn, Building building, Job job)
    {
        if (building.Status == BuildingStatus.Researching)
            return new BulkWorkItems { tech = new BulkWorkItem { id = job.Id, name = TechName(turn, job.Id) }, timestamp = job.End };
        var item = new BulkWorkItem
        {
            id = job.Id,
            name = ItemName(turn, job.Id),
            build_time = turn.Content.Items.GetValueOrDefault(job.Id)?.build_time ?? 0,
            amount = job.Amount,
        };
        return new BulkWorkItems { item = item, timestamp = job.End };
    }

    private static string ItemName(Turn turn, int id) => turn.Content.Items.GetValueOrDefault(id)?.name ?? "";

    private static string TechName(Turn turn, int id) => turn.Content.Techs.GetValueOrDefault(id)?.name ?? "";
}
