using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Underground;
using Velmor.Rules.Village;
using Velmor.Rules.World;

namespace Velmor.Rules.Content;

/// <summary>The chain of quests: each can be done once it starts, is not done before, and pays what the player can use.</summary>
internal sealed class QuestCheck
{
    private const int RubiesForAShip = 50;
    private const int Mike = 3;
    private const int Orders = 27, PointsALevel = 2;

    /// <summary>These tell of something that the player has already, or may have.</summary>
    private static readonly HashSet<int> s_mayBeDoneAtOnce = [QuestIds.Welcome, QuestIds.FirstVictory, QuestIds.DailyTasks, QuestIds.KarlosComes, 10419, 10481];

    /// <summary>Tokens of the places that the player visits and of the deeds that no amount shows.</summary>
    private static readonly HashSet<int> s_placeTokens =
        [
            .. Enumerable.Range(3301, 7), .. Enumerable.Range(3310, 6), .. Enumerable.Range(3320, 4),
            .. Enumerable.Range(3359, 7), 3369, .. Enumerable.Range(3375, 7), .. Enumerable.Range(TokenIds.TokenStatue1, 5), 3398, 3399,
            .. Enumerable.Range(3400, 8),
        ];

    private static readonly int[] s_fightTokens =
        [TokenIds.TokenFriendlyFight, TokenIds.TokenWorldIsland, TokenIds.TokenWorldShip, .. Enumerable.Range(TokenIds.TokenBeatMonsterPancake, 6)];

    private readonly GameContent _content;
    private readonly StartVillage _start;
    private readonly List<string> _faults = [];
    private readonly Dictionary<int, HashSet<int>> _before = [];

    private QuestCheck(GameContent content, StartVillage start) => (_content, _start) = (content, start);

    /// <param name="content">The game with every place built.</param>
    /// <param name="start">What a new player begins with.</param>
    public static IEnumerable<string> Run(GameContent content, StartVillage start)
    {
        var check = new QuestCheck(content, start);
        // Whoever goes round in circles never arrives at anything else that could be asked.
        if (!check.Order())
            return check._faults;
        foreach (var quest in content.Quests.Values)
            check.Quest(quest);
        check.Rewards();
        check.Sums();
        check.OrderChain();
        return check._faults;
    }

    private void Fault(int quest, string fault) => _faults.Add($"definitions/quests.json: {quest} {fault}");

    /// <summary>Finds all that comes before each quest.</summary>
    private bool Order()
    {
        var onTheWay = new HashSet<int>();
        return _content.Quests.Keys.All(id => Before(id) is not null);

        HashSet<int>? Before(int id)
        {
            if (_before.TryGetValue(id, out var known))
                return known;
            if (!onTheWay.Add(id))
            {
                Fault(id, "waits for itself");
                return null;
            }
            var all = new HashSet<int>();
            foreach (int needed in _content.Quests[id].start_requirements.quests.Select(need => need.id).Concat(_content.Quests[id].blocking_quests))
            {
                if (Before(needed) is not { } further)
                    return null;
                all.Add(needed);
                all.UnionWith(further);
            }
            return _before[id] = all;
        }
    }

    private void Quest(QuestMetaNew quest)
    {
        if (quest.id != QuestIds.Landing && !_before[quest.id].Contains(QuestIds.Landing))
            Fault(quest.id, $"does not follow from {QuestIds.Landing}");

        int named = HallOf(quest);
        if (quest.hq_requirement != named)
            Fault(quest.id, $"has the hq_requirement {quest.hq_requirement}, but its start_requirements ask for town hall {named}");
        int hall = Hall(quest);
        if ((quest.npc_id == Mike) != (quest.id == QuestIds.questForAiTraderMike))
            Fault(quest.id, $"must not have the speaker {quest.npc_id}");

        int subject = QuestSubjects.Of(quest);
        if (!LeadsTo(Enum.Parse<QuestTypeE>(quest.type), subject))
            Fault(quest.id, $"has the type {quest.type}, which does not lead to its goal {subject}");
        foreach (int token in quest.stop_requirements.state?.items.Select(item => item.id).Where(id => EntityKinds.Of(id) == ItemTypeE.TOKEN) ?? [])
        {
            if (!s_placeTokens.Contains(token) && ProductTokens.ProductOf(token) == token)
                Fault(quest.id, $"asks for the token {token}, which no place grants");
        }
        foreach (int building in quest.stop_requirements.state?.items
            .Select(item => ProductTokens.ProductOf(item.id)).Where(_content.Buildings.ContainsKey) ?? [])
        {
            if (_content.Slots.Values.Count(slot => slot is [var only] && only.id == building) < 2)
                Fault(quest.id, $"asks for a second building {building}, but other buildings may have taken all its slots");
        }
        foreach (int counter in new[] { quest.stop_requirements.state, quest.stop_requirements.state_change }
            .OfType<GeneralMeta>().SelectMany(goal => goal.counters).Select(counter => counter.id))
        {
            if (!CounterIds.IsKnown(counter))
                Fault(quest.id, $"watches the counter {counter}, which nothing raises");
        }
        // Goods that are in store at the start may leave no room for more.
        if (quest.stop_requirements.state_change?.items.FirstOrDefault(item => item.id != EntityIds.Gold) is { } goods)
        {
            string counter = CounterIds.Of(goods.id) is { } made ? $" (counter {made})" : "";
            Fault(quest.id, $"must count what is made{counter}, not what is in store: a full store would block it");
        }

        bool isFight = quest.stop_requirements.state is { } goal && (goal.fight.Length > 0 || goal.items.Any(item => s_fightTokens.Contains(item.id)));
        if (isFight && quest.id != QuestIds.FirstFight && !_before[quest.id].Contains(QuestIds.Pirates))
            Fault(quest.id, "leads to a fight before the pirates are beaten");

        QuestMetaNew[] earlier = [.. _before[quest.id].Union(BeforeHall(hall)).Select(id => _content.Quests[id])];
        int asked = quest.stop_requirements.state?.buildings.Where(building => building.id == BuildingIds.Headquarters)
            .Select(building => building.level + 1).FirstOrDefault() ?? 0;
        int highest = Math.Max(hall, asked);
        if (!new Reach(_content, _start, [.. earlier, quest], highest).CanFinish(quest))
            Fault(quest.id, $"starts before it can be done: its goal is out of reach with town hall {highest} and the quests before it");
        // Orders are long errands, on which the player is led to what has to be learned or to grow first.
        if (!quest.is_order && Kitchen.LacksFor(_content, _start, [.. _before[quest.id].Select(id => _content.Quests[id])], quest) is { } lacking)
            Fault(quest.id, $"starts before {lacking}");
        if (!s_mayBeDoneAtOnce.Contains(quest.id) && quest.stop_requirements is { state: { } wanted, state_change: null } && IsGiven(wanted, earlier))
            Fault(quest.id, "is done before it starts");
    }

    /// <summary>Whether "Go" finds what a quest is about. Types that are missing here lead to a place, whatever the goal says.</summary>
    private bool LeadsTo(QuestTypeE type, int subject) => type switch
    {
        QuestTypeE.produce or QuestTypeE.ProduceQuestSmart or QuestTypeE.smartNavProduce or QuestTypeE.produceInstant or QuestTypeE.popupCollect =>
            _content.Recipes.Values.Any(recipe => recipe.product.id == subject),
        QuestTypeE.spellProduce => _content.Spells.ContainsKey(subject),
        QuestTypeE.build or QuestTypeE.buildSecond or QuestTypeE.BuildCollect or QuestTypeE.upgrade => _content.Buildings.ContainsKey(subject),
        QuestTypeE.research => _content.Techs.ContainsKey(subject),
        QuestTypeE.UpgradeUnit => _content.Units.ContainsKey(subject),
        QuestTypeE.unlockIsland => Areas.Plots.ContainsKey(subject),
        QuestTypeE.fightBoss => _content.Fights.GetValueOrDefault(subject)?.fight_requirements.island_key > 0,
        QuestTypeE.fightUnder1 => UndergroundSeries.One.Fights.Contains(subject),
        QuestTypeE.fightUnder2 => UndergroundSeries.Two.Fights.Contains(subject),
        _ => true,
    };

    /// <summary>The quest that asks for a town hall of this height, and all before it: whoever lives in one has done them.</summary>
    private IEnumerable<int> BeforeHall(int hall) => _content.Quests.Values
        .Where(quest => !quest.is_order && quest.stop_requirements.state?.buildings
            .Any(building => building.id == BuildingIds.Headquarters && building.level + 1 == hall) == true)
        .SelectMany(quest => _before[quest.id].Append(quest.id));

    /// <summary>The lowest town hall with which a quest can start: it is named, or needed for what comes before.</summary>
    private int Hall(QuestMetaNew quest)
    {
        var needs = quest.start_requirements;
        var labs = needs.tech.Select(tech => _content.Techs[tech.id]).SelectMany(tech => tech.level_requirements[^1].buildings);
        return needs.buildings.Select(building => (building.id, building.level)).Concat(labs.Select(lab => (lab.id, lab.level)))
            .Where(need => need.id != BuildingIds.Headquarters)
            .SelectMany(need => _content.Buildings[need.id].level_requirements.Skip(1).Take(need.level).SelectMany(step => step.buildings))
            .Where(need => need.id == BuildingIds.Headquarters).Select(need => need.level + 1)
            .Concat(_before[quest.id].Select(id => HallOf(_content.Quests[id]))).Append(HallOf(quest)).Max();
    }

    private static int HallOf(QuestMetaNew quest) =>
        quest.start_requirements.buildings.Where(building => building.id == BuildingIds.Headquarters).Select(building => building.level + 1).FirstOrDefault(1);

    /// <summary>Whether every player has this, by the start and by what earlier quests made them do.</summary>
    private bool IsGiven(GeneralMeta wanted, IReadOnlyCollection<QuestMetaNew> earlier)
    {
        GeneralMeta[] had = [.. earlier.SelectMany(quest => new[] { quest.start_requirements, quest.stop_requirements.state }).OfType<GeneralMeta>()];
        return wanted.items.All(item => Owned(item.id) >= item.amount
                || had.Any(block => EntityKinds.Of(item.id) == ItemTypeE.TOKEN && block.items.Any(held => held.id == item.id)))
            && wanted.buildings.All(building => _start.Buildings.Any(placed => placed.Id == building.id && placed.Level >= building.level)
                || had.Any(block => block.buildings.Any(built => built.id == building.id && built.level >= building.level)))
            && wanted.tech.All(tech => _start.Techs.GetValueOrDefault(tech.id, -1) >= tech.level
                || had.Any(block => block.tech.Any(known => known.id == tech.id && known.level >= tech.level)))
            && wanted.fight.All(fight => had.Any(block => block.fight.Any(won => won.id == fight.id)))
            && wanted.skills.All(skill => had.Any(block => block.skills.Any(learned => learned.id == skill.id)))
            && wanted.counters.All(counter => had.Any(block => block.counters.Any(done => done.id == counter.id && done.amount >= counter.amount)));

        int Owned(int id) =>
            _start.Items.GetValueOrDefault(id) + _start.Units.GetValueOrDefault(id) + _start.Tokens.GetValueOrDefault(id)
            + earlier.SelectMany(quest => quest.output.items).Where(paid => paid.id == id).Sum(paid => paid.amount);
    }

    /// <summary>What a quest pays is of use in its own town hall or the next one.</summary>
    private void Rewards()
    {
        foreach (var sameHall in _content.Quests.Values.GroupBy(Hall))
        {
            QuestMetaNew[] open = [.. _content.Quests.Values.Where(quest => Hall(quest) <= sameHall.Key + 1)];
            var used = new Reach(_content, _start, open, sameHall.Key + 1).Used;
            foreach (var quest in sameHall)
            {
                foreach (var item in quest.output.items.Where(item => !IsOfUse(item.id)))
                    Fault(quest.id, $"pays {item.id}, which is of no use so early");
            }

            bool IsOfUse(int id) => id switch
            {
                KingSoup.Id => IsOpen(QuestIds.WorldMap),
                EntityIds.DonutShards => IsOpen(QuestIds.Shards),
                EntityIds.ChocolateShards => IsOpen(QuestIds.Statues),
                TokenIds.TokenSpinWheel => IsOpen(QuestIds.Wheel),
                _ => used.Contains(id) || EntityKinds.Of(id) is ItemTypeE.UNIT or ItemTypeE.SPELL
                    or ItemTypeE.SPEEDUP or ItemTypeE.CHESTTOKEN or ItemTypeE.TOKEN,
            };

            bool IsOpen(int place) => open.Any(quest => quest.id == place);
        }
    }

    /// <summary>What there is a fixed amount of goes out exactly as often as it is needed.</summary>
    private void Sums()
    {
        int points = _content.Quests.Values.Sum(quest => quest.output.skill_points) + PointsALevel * (_content.Settings.LevelXp.Count - 1);
        Equal("talent points", points, _content.Skills.Keys.Sum(SkillTree.PointsToLearn));
        Equal("donut shards", Paid(EntityIds.DonutShards), _content.Recipes.Values.Sum(recipe => recipe.shards));
        Equal("chocolate shards", Paid(EntityIds.ChocolateShards) + InChests(EntityIds.ChocolateShards),
            _content.Items.Values.Where(item => (ItemTypeE)item.type_id == ItemTypeE.TOKEN).Sum(item => item.price));
        if (_content.Quests[QuestIds.Harbour].output.rubies < RubiesForAShip)
            Fault(QuestIds.Harbour, $"must pay the {RubiesForAShip} rubies of the first ship");

        var asked = _content.Techs.Values.SelectMany(tech => tech.level_price[^1].items).Where(item => EntityKinds.Of(item.id) == ItemTypeE.COLLECTABLE);
        foreach (var kind in asked.GroupBy(item => item.id).Where(kind => kind.Sum(item => item.amount) > Paid(kind.Key)))
            _faults.Add($"definitions/quests.json: {Paid(kind.Key)} pieces of {kind.Key} are paid, but the labs ask for {kind.Sum(item => item.amount)}");

        static int InChests(int item) => UndergroundSeries.All.SelectMany(series => series.Chests).SelectMany(chest => chest.Contents)
            .Where(content => content.Id == item).Sum(content => content.Amount);

        void Equal(string what, int paid, int needed)
        {
            if (paid != needed)
                _faults.Add($"definitions/quests.json: {paid} {what} are paid in all, {needed} are needed");
        }
    }

    private int Paid(int id) => _content.Quests.Values.SelectMany(quest => quest.output.items).Where(item => item.id == id).Sum(item => item.amount);

    private void OrderChain()
    {
        QuestMetaNew[] orders = [.. _content.Quests.Values.Where(quest => quest.is_order)
            .OrderBy(quest => Array.IndexOf(_content.Settings.OrderIndex, quest.id))];
        if (orders.Length != Orders)
            _faults.Add($"definitions/quests.json: there are {orders.Length} orders, the board has room for {Orders}");
        int last = QuestIds.OrderBoard;
        foreach (var order in orders)
        {
            if (order.start_requirements.quests is not [{ } only] || only.id != last)
                Fault(order.id, $"must follow {last}, as the orders of the board do");
            last = order.id;
        }
    }
}
