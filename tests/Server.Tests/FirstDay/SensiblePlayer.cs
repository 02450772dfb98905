using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests.FirstDay;

/// <summary>
/// Plays the island by the server's own rules as a person would who follows the quests, keeps the buildings busy and
/// does one thing at a time. Fights are decided by the levels of the troops; a look at something takes a few seconds.
/// </summary>
internal sealed class SensiblePlayer
{
    private const int SecondsAnAction = 3;
    private const int SecondsALook = 10;
    private const int SecondsAFight = 150;
    private const int DeckSize = 6;
    private const int XpAUnit = 25, XpAPiece = 8;

    private static readonly int[] s_battleTokens = [3304, 3306, 3311, 3376, 3377, 3378, 3379, 3380, 3381, 3398];

    // What the clouds of each area hide, and the last fight for it.
    private static readonly Dictionary<int, int[]> s_plotsBehindFight = new()
    {
        [9501] = [5012, 5013, 5014, 5015],
        [9502] = [5016, 5017, 5018],
        [9504] = [5019, 5020, 5021, 5030],
        [9506] = [5022, 5023, 5024],
        [9509] = [5025, 5026],
        [9513] = [5027, 5028, 5029, 5031],
    };

    private readonly GameContent _content;
    private readonly HashSet<int> _cooked = [];

    /// <summary>What a quest wants to see in the store is not cooked away.</summary>
    private HashSet<int> _kept = [];

    public SensiblePlayer(GameContent content)
    {
        _content = content;
        NewGame.FoundVillage(Turn, content.ReadStart<StartVillage>("new"));
    }

    public PlayerState State { get; } = new() { Id = 1 };
    public int Second { get; private set; }

    /// <summary>When each quest was collected.</summary>
    public Dictionary<int, int> Collected { get; } = [];

    /// <summary>The longest time in seconds with nothing to do but wait.</summary>
    public int LongestWait { get; private set; }

    /// <summary>When there was no quest to follow.</summary>
    public List<int> Aimless { get; } = [];

    public Turn Turn => new(State, _content, DateTimeOffset.FromUnixTimeSeconds(1_000_000 + Second));

    public IEnumerable<QuestMetaNew> OpenQuests => State.Quests.Where(quest => !quest.Value.Collected)
        .Select(quest => _content.Quests[quest.Key]).OrderBy(quest => _content.Settings.OrderIndex.IndexOf(quest.id));

    public void Play(int seconds)
    {
        int lastDeed = Second;
        for (int end = Second + seconds; Second < end; Second += SecondsAnAction)
        {
            Settlement.Settle(Turn);
            StartQuests();
            if (!OpenQuests.Any())
                Aimless.Add(Second);
            if (FinishQuest() || Collect() || Look() || Improve() || Fight() || Order() || Collect(bored: true))
                lastDeed = Second;
            LongestWait = Math.Max(LongestWait, Second - lastDeed);
        }
    }

    public void Sleep(int seconds) => Second += seconds;

    private void StartQuests()
    {
        foreach (var quest in _content.Quests.Values.Where(quest => !State.Quests.ContainsKey(quest.id) && Reached(quest.start_requirements, null)))
            Quests.Start(Turn, quest.id);
    }

    private bool FinishQuest()
    {
        var done = OpenQuests.FirstOrDefault(quest => Reached(quest.stop_requirements.state, null)
            && Reached(quest.stop_requirements.state_change, State.Quests[quest.id].Start ?? new GeneralMeta()));
        if (done is null)
            return false;
        Quests.End(Turn, done.id);
        Collected.Add(done.id, Second);
        return true;
    }

    /// <param name="start">The amounts from which a gain is counted; null for amounts to reach.</param>
    private bool Reached(GeneralMeta? goal, GeneralMeta? start)
    {
        if (goal is null)
            return true;
        return goal.items.All(need => Turn.Amount(need.id) >= need.amount + (start?.items.FirstOrDefault(item => item.id == need.id)?.amount ?? 0))
            && goal.counters.All(need => Turn.Amount(need.id) >= need.amount + (start?.counters.FirstOrDefault(counter => counter.id == need.id)?.amount ?? 0))
            && goal.buildings.All(need => Turn.FinishedLevels(need.id) >= need.level + 1)
            && goal.fight.All(need => Turn.Amount(need.id) >= need.amount)
            && goal.tech.All(need => Turn.Amount(need.id) >= need.level)
            && goal.skills.All(need => Turn.Amount(need.id) >= need.level)
            && goal.quests.All(need => State.Quests.GetValueOrDefault(need.id)?.Collected == true);
    }

    /// <param name="bored">Fetches single finished pieces, too, as people do who have nothing else to do.</param>
    private bool Collect(bool bored = false)
    {
        foreach (var building in State.Buildings.Values)
        {
            bool byItself = building.Status == BuildingStatus.Working;
            // A few coins are not worth the walk, and more building material than needed only fills the store.
            if (byItself && building.Id != 1002 && State.Items.GetValueOrDefault(Production.OwnProduct(Turn, _content.Buildings[building.Id])!.product.id) > Modifiers.FreeRoom(Turn, building) / 5)
                continue;
            if (byItself && Production.Ready(Turn, building) < _content.Buildings[building.Id].queue_capacity[building.Level] * .5 && !WantsGold(building))
                continue;
            if (!byItself && !(building.Status == BuildingStatus.Producing && building.Jobs[bored ? 0 : ^1].End <= Turn.Now))
                continue;
            var goods = Production.Collect(Turn, building);
            if (goods.Count == 0)
                continue;
            foreach (var item in goods)
            {
                if (!byItself)
                    Turn.AddExperience(item.amount * (EntityKinds.Of(item.id) == ItemTypeE.UNIT ? XpAUnit : XpAPiece));
                _cooked.Add(item.id);
            }
            return true;
        }
        return false;
    }

    private bool WantsGold(Building building) => building.Id == 1002 && Production.Ready(Turn, building) > 0
        && OpenQuests.Any(quest => quest.stop_requirements.state_change?.items.Any(item => item.id == EntityIds.Gold) == true);

    /// <summary>Does what a token stands for: visits a place, opens a panel, buys a key, learns a talent.</summary>
    private bool Look()
    {
        if (State.SkillPoints > 0 && State.Skills[4434].Level == 0)
        {
            Skills.AddPoints(Turn, 4434, 1);
            if (State.Skills[4434].Points >= 2)
                Skills.Learn(Turn, 4434);
            return true;
        }
        foreach (var quest in OpenQuests)
        {
            foreach (var goal in quest.stop_requirements.state?.items ?? [])
            {
                bool key = goal.id is >= 3201 and <= 3206;
                if (!key && goal.id is < 3300 or > 3499 || Turn.Amount(goal.id) > 0)
                    continue;
                if (key)
                {
                    if (Turn.Amount(EntityIds.Gold) < _content.Items[goal.id].price)
                        continue;
                    Turn.Take(EntityIds.Gold, _content.Items[goal.id].price);
                }
                else if (Product(quest, goal.id) is { } product && !_cooked.Contains(product))
                    continue;
                else if (goal.id is > 3376 and <= 3381 && Strength() < (goal.id - 3376) * 2)
                    continue;
                Turn.Grant(goal.id, 1);
                Second += s_battleTokens.Contains(goal.id) ? SecondsAFight : SecondsALook;
                return true;
            }
        }
        return false;
    }

    /// <summary>Quests for a first batch name a token; the recipe's name says of what.</summary>
    private int? Product(QuestMetaNew quest, int token) => quest.type is "produce" or "ProduceQuestSmart" or "spellProduce"
        ? token switch
        {
            3389 => 101,
            3390 => 221,
            3391 => 211,
            3383 => 243,
            >= 3411 and <= 3428 => token + 2590,
            _ => _content.Recipes.Values.FirstOrDefault(recipe => quest.name.EndsWith(new string([.. recipe.name.Where(char.IsLetter)]), StringComparison.OrdinalIgnoreCase))?.product.id,
        }
        : null;

    private bool Fight()
    {
        var wanted = OpenQuests.SelectMany(quest => quest.stop_requirements.state?.fight ?? []).Select(goal => _content.Fights[goal.id])
            .FirstOrDefault(fight => State.Fights.GetValueOrDefault(fight.id) is null
                && fight.fight_requirements.fights.All(before => State.Fights.ContainsKey(before.id))
                && fight.fight_requirements.buildings.All(need => Turn.FinishedLevels(need.id) >= need.level)
                && Strength() >= fight.units.Average(unit => unit.level));
        if (wanted is null)
            return false;
        Fights.Reach(Turn, wanted.id, 1, 0);
        Second += SecondsAFight;
        if (s_plotsBehindFight.TryGetValue(wanted.id, out int[]? plots))
            State.Slots.UnionWith(plots);
        return true;
    }

    /// <summary>What a deck of the best kinds is worth: a person plays one level better than the computer.</summary>
    private double Strength() => State.Items.Keys.Where(id => EntityKinds.Of(id) == ItemTypeE.UNIT && State.Items[id] > 0)
        .Select(id => Turn.Amount(id + EntityIds.UnitToTech) + 1).OrderDescending().Take(DeckSize).Sum() / (double)DeckSize;

    /// <summary>Builds, upgrades, researches and trains whatever is cheapest, the town hall first.</summary>
    private bool Improve()
    {
        var plots = State.Slots.Where(slot => !State.Buildings.ContainsKey(slot))
            .SelectMany(slot => _content.Slots[slot], (slot, allowed) => (Slot: slot, _content.Buildings[allowed.id], Level: 0));
        var upgrades = State.Buildings.Values.Where(building => building.Status is BuildingStatus.Idle or BuildingStatus.Working)
            .Select(building => (Slot: building.Location, _content.Buildings[building.Id], Level: building.Level + 1))
            .Where(step => step.Level < step.Item2.max_level);
        int savings = Savings();
        var asked = OpenQuests.Select(quest => quest.stop_requirements.state).OfType<GeneralMeta>().ToArray();
        int[] askedBuildings = [.. asked.SelectMany(goal => goal.buildings).Where(goal => Turn.FinishedLevels(goal.id) <= goal.level).Select(goal => goal.id)];
        // The panel of a building leads on to what its next level needs.
        askedBuildings = [.. askedBuildings, .. askedBuildings.SelectMany(id => _content.Buildings[id].level_requirements[Turn.FinishedLevels(id)].buildings)
            .Where(need => Turn.FinishedLevels(need.id) <= need.level).Select(need => need.id)];
        int[] askedTechs = [.. asked.SelectMany(goal => goal.tech).Select(goal => goal.id)];
        foreach (var (slot, building, level) in plots.Concat(upgrades)
            .Where(step => step.Item2.id == EntityIds.Headquarters || askedBuildings.Contains(step.Item2.id) || Price(step.Item2.level_price[step.Level]) <= savings)
            .OrderBy(step => askedBuildings.Contains(step.Item2.id) ? 0 : 1)
            .ThenBy(step => step.Level == 0 && State.Buildings.Values.Any(other => other.Id == step.Item2.id) ? 1 : 0)
            .ThenBy(step => Price(step.Item2.level_price[step.Level])))
        {
            if (Try(() => _ = level == 0 ? Construction.Build(Turn, slot, building.id, false) : Construction.Upgrade(Turn, slot, building.id, false)))
                return true;
        }
        foreach (var lab in State.Buildings.Values.Where(building => building.Id is 1031 or 1032 or 1033))
        {
            if (_content.Buildings[lab.Id].recipe.Any(offer => (askedTechs.Contains(offer.id) || Price(_content.Techs[offer.id].level_price[^1]) <= savings) && Try(() => Research.Begin(Turn, lab.Location, offer.id))))
                return true;
        }
        return State.Techs.Keys.Where(tech => _content.Units.ContainsKey(tech - EntityIds.UnitToTech)).ToArray()
            .Any(tech => Turn.Amount(tech - EntityIds.UnitToTech) > _content.Techs[tech].level_price.ElementAtOrDefault(Turn.Amount(tech) + 1)?.items[0].amount
                && Price(_content.Techs[tech].level_price[Turn.Amount(tech) + 1]) <= savings && Try(() => Research.Begin(Turn, 5004, tech)));
    }

    /// <summary>What may go into anything but the next town hall and what it needs: a part of its price.</summary>
    private int Savings()
    {
        var hall = _content.Buildings[EntityIds.Headquarters];
        int next = Turn.FinishedLevels(EntityIds.Headquarters);
        return next < hall.max_level ? Price(hall.level_price[next]) / 10 : int.MaxValue;
    }

    private bool Try(Action action)
    {
        var items = new Dictionary<int, int>(State.Items);
        var work = State.Buildings.Values.Select(building => (building, building.Status, building.Time)).ToArray();
        try
        {
            action();
            return true;
        }
        catch (Refusal)
        {
            // A refused action may have gone half way; the server throws such a state away.
            State.Items = items;
            foreach (var (building, status, time) in work)
                (building.Status, building.Time) = (status, time);
            return false;
        }
    }

    private static int Price(Level_price price) => price.items.Where(item => item.id == EntityIds.Gold).Sum(item => item.amount);

    /// <summary>Keeps every building busy: first with what quests ask for, then with recruits, then with stock.</summary>
    private bool Order()
    {
        var asked = OpenQuests.SelectMany(Wanted).ToArray();
        if (asked.Any(want => Make(want.Id, want.Amount, 0)))
            return true;
        _kept = [.. asked.Select(want => want.Id)];
        try
        {
            return OrderStock();
        }
        finally
        {
            _kept = [];
        }
    }

    private bool OrderStock()
    {
        int[] units = [.. State.Recipes.Select(id => _content.Recipes[id].product.id).Where(id => EntityKinds.Of(id) == ItemTypeE.UNIT).OrderBy(id => State.Items.GetValueOrDefault(id))];
        if (units.Any(unit => Make(unit, 50, 0)))
            return true;
        return State.Recipes.Select(id => _content.Recipes[id].product.id).Where(id => EntityKinds.Of(id) is ItemTypeE.RESOURCE or ItemTypeE.PRODUCT)
            .Where(id => State.Items.GetValueOrDefault(id) < 15).OrderBy(id => State.Items.GetValueOrDefault(id)).ToArray().Any(id => Make(id, 15, 0));
    }

    private IEnumerable<(int Id, int Amount)> Wanted(QuestMetaNew quest)
    {
        foreach (var goal in (quest.stop_requirements.state_change?.items ?? []).Concat(quest.stop_requirements.state?.items ?? []))
        {
            if (Product(quest, goal.id) is { } product)
                yield return (product, 1);
            else if (goal.id < 1000 || EntityKinds.Of(goal.id) == ItemTypeE.UNIT)
                yield return (goal.id, goal.amount);
        }
        foreach (var goal in quest.stop_requirements.state_change?.counters ?? [])
            yield return (goal.id switch { 11015 => 101, 11140 => 211, 11009 => 6101, 11014 => 6005, _ => goal.id - 11101 + 6101 }, goal.amount);
    }

    private bool Make(int id, int amount, int depth)
    {
        if (depth > 6 || _kept.Contains(id) || State.Recipes.Select(known => _content.Recipes[known]).FirstOrDefault(known => known.product.id == id) is not { } recipe)
            return false;
        foreach (var building in State.Buildings.Values.Where(building => building.Status == BuildingStatus.Idle && _content.Buildings[building.Id].recipe.Any(offer => offer.id == recipe.id)).ToArray())
        {
            int most = Math.Min(amount, _content.Buildings[building.Id].queue_capacity[building.Level]);
            if (recipe.ingredients.items.Any(item => _kept.Contains(item.id)))
                return false;
            int payable = recipe.ingredients.items.Select(item => Turn.Amount(item.id) / item.amount).DefaultIfEmpty(most).Min();
            if (payable > 0 && Try(() => Production.Order(Turn, building.Location, recipe.id, Math.Min(most, payable), false)))
                return true;
        }
        return recipe.ingredients.items.Any(item => item.id != EntityIds.Gold && Turn.Amount(item.id) < item.amount * Math.Min(amount, 5) && Make(item.id, item.amount * Math.Min(amount, 10), depth + 1));
    }
}
