using Velmor.Players;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Quests;
using Velmor.Rules.Village;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests.FirstDay;

/// <summary>Visits places, fights, and opens whatever has a bow on it.</summary>
internal partial class SensiblePlayer
{
    private const int ChickenSoup = 6005;
    private const int VictoryFeast = 10004, LicoriceGrove = 10013, Arena = 10019, General = 10156,
        WorldMap = 10079, RecipeTrader = 10406, Sculptor = 10412, SuperUnits = 10407;
    private const int MapToken = 3376, SoupAnAttack = 2, QuickBattles = 4, SecondsASpin = 15, SecondsBetweenBattles = 400;

    private static readonly int[] s_battleTokens = [3304, 3306, 3311, .. Enumerable.Range(MapToken, 6), 3398];
    private static readonly Dictionary<int, double> s_deckFor = Stage.All.ToDictionary(stage => stage.Fight, stage => stage.Deck);

    private readonly Gifts _gifts = ContentFile.Read(Path.Combine(ContentFolder.Path, "gifts.json"), GameJson.Read<Gifts>);
    private readonly Random _luck;
    private int _today = -1, _battles, _nextBattle;

    /// <summary>Does what a token stands for: visits a place, opens a panel, buys a key.</summary>
    private bool Look()
    {
        foreach (int goal in OpenQuests.SelectMany(quest => quest.stop_requirements.state?.items ?? []).Select(goal => goal.id))
        {
            bool isKey = (ItemTypeE)_content.Items[goal].type_id == ItemTypeE.ISLANDKEY;
            // Statues are made once there are shards for them.
            if (Turn.Amount(goal) > 0 || !isKey && (EntityKinds.Of(goal) != ItemTypeE.TOKEN || _content.Items[goal].price > 0))
                continue;
            int product = ProductTokens.ProductOf(goal);
            bool isPlace = product == goal || s_battleTokens.Contains(goal)
                || _content.Buildings.ContainsKey(product) && Count(product) > 1 || product == EntityIds.Gold;
            if (isKey && Turn.Amount(EntityIds.Gold) < _content.Items[goal].price || !isKey && !isPlace && !_made.Contains(product))
                continue;
            // Monsters grow by a star with each token.
            if (goal > MapToken && goal <= MapToken + 5 && Deck < (goal - MapToken - 1) * 1.6 + 1)
                continue;
            Shop.BuyToken(Turn, goal, 1);
            Second += s_battleTokens.Contains(goal) ? SecondsAFight : SecondsALook;
            return true;
        }
        return LearnTalent() || SpendShards() || Sell() || SeeCapes();
    }

    private int Count(int building) => State.Buildings.Values.Count(placed => placed.Id == building);

    private bool Sell()
    {
        if (!OpenQuests.Any(quest => quest.stop_requirements.state_change?.counters.Any(counter => counter.id == CounterIds.Sales) == true))
            return false;
        Counting.Sold(Turn);
        return true;
    }

    /// <summary>The barracks show the super units from then on.</summary>
    private bool SeeCapes()
    {
        int[] capes = !Collected.ContainsKey(SuperUnits) ? [] : [.. _content.Recipes.Values
            .Where(recipe => _content.Units.GetValueOrDefault(recipe.product.id) is { super: true }).Select(recipe => recipe.id)];
        int known = State.Recipes.Count;
        State.Recipes.UnionWith(capes);
        return State.Recipes.Count > known;
    }

    private bool LearnTalent()
    {
        if (State.SkillPoints == 0)
            return false;
        foreach (int skill in _content.Skills.Keys.Where(id => !State.Skills.ContainsKey(id)))
            Try(() => Skills.Open(Turn, skill, 0));
        foreach (var (id, skill) in State.Skills.Where(skill => skill.Value.Level == 0))
        {
            Skills.AddPoints(Turn, id, Math.Min(State.SkillPoints, SkillTree.PointsToLearn(id) - skill.Points));
            return true;
        }
        return false;
    }

    private bool SpendShards()
    {
        if (Collected.ContainsKey(RecipeTrader) && _content.Recipes.Values.FirstOrDefault(recipe =>
            recipe.shards > 0 && !State.Recipes.Contains(recipe.id) && recipe.shards <= Turn.Amount(Ledger.DonutShards)) is { } secret)
        {
            Turn.Take(Ledger.DonutShards, secret.shards);
            return State.Recipes.Add(secret.id);
        }
        if (Collected.ContainsKey(Sculptor)
            && _content.Items.Values.FirstOrDefault(item => item.price > 0 && EntityKinds.Of(item.id) == ItemTypeE.TOKEN
                && Turn.Amount(item.id) == 0 && item.price <= Turn.Amount(Ledger.ChocolateShards)) is { } statue)
        {
            Turn.Take(Ledger.ChocolateShards, statue.price);
            Turn.Grant(statue.id, 1);
            return true;
        }
        return false;
    }

    private bool Fight()
    {
        var wanted = OpenQuests.SelectMany(quest => quest.stop_requirements.state?.fight ?? []).Select(goal => _content.Fights[goal.id])
            .FirstOrDefault(fight => !State.Fights.ContainsKey(fight.id)
                && fight.fight_requirements.fights.All(before => State.Fights.ContainsKey(before.id))
                && fight.fight_requirements.buildings.All(need => Turn.FinishedLevels(need.id) >= need.level)
                && Deck >= s_deckFor.GetValueOrDefault(fight.id) - 0.35);
        if (wanted is null)
            return false;
        Fights.Reach(Turn, wanted.id, 1, 0);
        Second += SecondsAFight;
        int key = wanted.fight_requirements.island_key;
        if (Areas.Plots.TryGetValue(key, out int[]? plots) && _content.Fights.Values
            .Where(fight => fight.fight_requirements.island_key == key).All(fight => State.Fights.ContainsKey(fight.id)))
            State.Slots.UnionWith(plots);
        return true;
    }

    /// <summary>Balloon, chests, the day's tasks, quick battles and trips over the sea.</summary>
    private bool Enjoy()
    {
        if (!Collected.ContainsKey(VictoryFeast))
            return false;
        if (_today != Second / Day)
        {
            _today = Second / Day;
            (_detours, _battles) = (DetoursADay, Collected.ContainsKey(Arena) ? QuickBattles : 0);
        }
        if (Collected.ContainsKey(LicoriceGrove) && _gifts.TakeBalloon(Turn) is not null)
            return true;
        if (Collected.ContainsKey(General) && SpinWheel())
            return true;
        if (State.Items.FirstOrDefault(item => EntityKinds.Of(item.Key) == ItemTypeE.CHESTTOKEN && item.Value > 0) is { Key: > 0 } chest)
            return _gifts.OpenChest(Turn, chest.Key) is not null;
        if (SeeToTasks() || ChaseOffPirates())
            return true;
        bool onTheMap = Collected.ContainsKey(WorldMap) && Turn.Amount(Ledger.KingSoup) >= SoupAnAttack;
        if ((_battles == 0 && !onTheMap) || Second < _nextBattle)
            return false;
        _nextBattle = Second + SecondsBetweenBattles;
        if (onTheMap)
            Turn.Take(Ledger.KingSoup, SoupAnAttack);
        else
            _battles--;
        var type = !onTheMap ? FightTypeEnum.Arena : IsAsked(CounterIds.ShipsBeaten) ? FightTypeEnum.AttackOnShip : FightTypeEnum.MonsterFight;
        Counting.Fought(Turn, new FightReport(FightIds.AnyArena, 0, FightResult.WON, type));
        Second += SecondsAFight;
        return true;
    }

    /// <summary>Those who come while he sleeps long take what they want.</summary>
    private bool ChaseOffPirates()
    {
        if (!Pirates.AreHere(Turn))
            return false;
        var win = new FightReport(FightIds.Pirates, 0, FightResult.WON, FightTypeEnum.PirateAttack);
        Counting.Fought(Turn, win);
        Pirates.Decided(Turn, win);
        Second += SecondsAFight;
        return true;
    }

    private bool SpinWheel()
    {
        Wheel.Visit(Turn);
        if (Turn.Amount(TokenIds.TokenSpinWheel) == 0)
            return false;
        Wheel.Spin(Turn, _gifts.Wheel);
        foreach (var won in Wheel.Unclaimed(Turn).ToArray())
            Claims.Redeem(Turn, won.id, won.amount);
        Second += SecondsASpin;
        return true;
    }
}
