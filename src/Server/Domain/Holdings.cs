using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;

namespace Velmor.Server.Domain;

/// <summary>What the player holds of anything, wherever it is kept.</summary>
public static class Holdings
{
    public static int Amount(this Turn turn, int id) => id switch
    {
        EntityIds.PlayerLevel => turn.Player.Level,
        EntityIds.Rubies => turn.Player.Rubies,
        EntityIds.Experience => turn.Player.Xp,
        EntityIds.SkillPoints => turn.Player.SkillPoints,
        _ => EntityKinds.Of(id) switch
        {
            ItemTypeE.BUILDING => turn.FinishedLevels(id),
            ItemTypeE.TECH => turn.Player.Techs.GetValueOrDefault(id),
            ItemTypeE.RECIPE => turn.Player.Recipes.Contains(id) ? 1 : 0,
            ItemTypeE.SLOT => turn.Player.Slots.Contains(id) ? 1 : 0,
            ItemTypeE.SKILL => turn.Player.Skills.GetValueOrDefault(id)?.Level ?? 0,
            ItemTypeE.COUNTER => turn.Player.Counters.GetValueOrDefault(id),
            _ when IsFight(id) => turn.Player.Fights.GetValueOrDefault(id)?.Amount ?? 0,
            _ => turn.Player.Items.GetValueOrDefault(id),
        },
    };

    /// <summary>The same for the goals of quests, which tell nothing at all from something at level 0.</summary>
    public static int? Held(this Turn turn, int id) => EntityKinds.Of(id) switch
    {
        ItemTypeE.QUEST => turn.Player.Quests.GetValueOrDefault(id) is { } quest
            ? QuestRecords.AmountOf(quest.Collected ? QuestRecords.Collected : QuestRecords.Started)
            : null,
        ItemTypeE.TECH => turn.Player.Techs.TryGetValue(id, out int level) ? level : null,
        ItemTypeE.RECIPE => turn.Player.Recipes.Contains(id) ? 1 : null,
        _ => turn.Amount(id),
    };

    public static int FinishedLevels(this Turn turn, int building) =>
        turn.Player.Buildings.Values.Where(placed => placed.Id == building).Select(placed => placed.FinishedLevels)
            .DefaultIfEmpty().Max();

    /// <summary>Adds an amount, or takes a negative one as far as there is something to take.</summary>
    public static void Grant(this Turn turn, int id, int amount)
    {
        var player = turn.Player;
        switch (id)
        {
            case EntityIds.Rubies:
                player.Rubies = Sum(player.Rubies, amount);
                return;
            case EntityIds.SkillPoints:
                player.SkillPoints = Sum(player.SkillPoints, amount);
                return;
            case EntityIds.Experience:
                turn.AddExperience(amount);
                return;
        }
        switch (EntityKinds.Of(id))
        {
            case ItemTypeE.RECIPE when turn.Content.Recipes.ContainsKey(id):
                player.Recipes.Add(id);
                break;
            case ItemTypeE.TECH when turn.Content.Techs.ContainsKey(id):
                turn.GrantTech(id, 0);
                break;
            case ItemTypeE.COUNTER:
                player.Counters[id] = Sum(player.Counters.GetValueOrDefault(id), amount);
                break;
            case var _ when turn.Content.Items.ContainsKey(id):
                player.Items[id] = Sum(player.Items.GetValueOrDefault(id), amount);
                Defence.StandDown(turn, id);
                break;
            default:
                throw new Refusal($"{id} cannot be granted");
        }
    }

    /// <summary>Makes a tech known; one that is known already never falls.</summary>
    public static void GrantTech(this Turn turn, int id, int level) =>
        turn.Player.Techs[id] = Math.Max(level, turn.Player.Techs.GetValueOrDefault(id));

    public static void Take(this Turn turn, int id, long amount)
    {
        if (amount < 0)
            throw new Refusal("a price below zero");
        int held = turn.Amount(id);
        if (held < amount)
            throw new Refusal($"{amount} of {id} asked, {held} held");
        if (amount == 0)
            return;
        if (id == EntityIds.Rubies)
            turn.Player.Rubies = held - (int)amount;
        else if (turn.Player.Items.ContainsKey(id))
            turn.Player.Items[id] = held - (int)amount;
        else
            throw new Refusal($"{id} cannot be spent");
        Defence.StandDown(turn, id);
    }

    public static void Take(this Turn turn, IEnumerable<Item> price, int times = 1)
    {
        foreach (var item in price.Where(item => item.id != 0))
            turn.Take(item.id, (long)item.amount * times);
    }

    public static void Grant(this Turn turn, Level_output output)
    {
        turn.AddExperience(output.xp);
        foreach (var item in output.items)
            turn.Grant(item.id, item.amount);
        foreach (var tech in output.tech)
            turn.GrantTech(tech.id, tech.level);
        foreach (var recipe in output.recipes)
            turn.Player.Recipes.Add(recipe.id);
    }

    public static bool IsFight(int id) => id is >= 9000 and < 10000;

    private static int Sum(int held, int amount)
    {
        long sum = Math.Max(0, (long)held + amount);
        return sum <= int.MaxValue ? (int)sum : throw new Refusal("more than anyone can hold");
    }
}
