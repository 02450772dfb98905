using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Zurazar;

/// <summary>
/// Everything the player owns or has reached: one slot an entity id. The server holds the lasting state; this mirror is
/// refilled from it. Adding an amount puts a new object into the slot, so a reference taken before sees no later change.
/// </summary>
public sealed class GameEntityStorage
{
    private static readonly (int First, int End)[] s_wholeTable = [(0, EntityIds.Capacity)];

    /// <summary>Half-open, and wider than the kinds of the ids in places: fights that are plain by their id count too.</summary>
    private static readonly Dictionary<Type, (int First, int End)[]> s_classRanges = new()
    {
        [typeof(ResourceItem)] = [(101, 210), (250, 281)],
        [typeof(ProductItem)] = [(211, 250), (281, 400)],
        [typeof(CollectableItem)] = [(401, 500)],
        [typeof(IslandKeyItem)] = [(501, 511)],
        [typeof(BuildingItem)] = [(1001, 2000)],
        [typeof(RecipeItem)] = [(2001, 3000)],
        [typeof(SpeedUpItem)] = [(3100, 3110)],
        [typeof(TokenItem)] = [(3300, 3500)],
        [typeof(IconItem)] = [(3500, 3700)],
        [typeof(EmojiItem)] = [(3700, 3900)],
        [typeof(SlotItem)] = [(5001, 6000)],
        [typeof(SkillItem)] = [(4001, 5000)],
        [typeof(SpellItem)] = [(6001, 6100)],
        [typeof(UnitItem)] = [(6101, 6500)],
        [typeof(TechItem)] = [(7001, 8000)],
        [typeof(FightItem)] = [(9000, 10000)],
        [typeof(QuestItem)] = [(10001, 11000)],
        [typeof(CounterItem)] = [(11001, 12000)],
    };

    private readonly GameEntity?[] _slots = new GameEntity?[EntityIds.Capacity];

    static GameEntityStorage() => GameLoop.OnReset(Instance.Clear);

    private GameEntityStorage() { }

    public static GameEntityStorage Instance { get; } = new();

    /// <exception cref="ArgumentOutOfRangeException">The id lies outside the table, here as in every call with an id.</exception>
    public GameEntity? Get(int id)
    {
        var entity = SlotOf(id);
        if (id == EntityIds.PlayerLevel)
            LogLevel($"getting level here 4--------------------------------- {entity?.ToString() ?? "-1"}");
        return entity;
    }

    /// <summary>All entities, by ascending id.</summary>
    public List<GameEntity> Get() => [.. Held(s_wholeTable)];

    /// <summary>The entities of a class within its ranges. One of another class there is logged and left out.</summary>
    public List<T> Get<T>() where T : GameEntity
    {
        var found = new List<T>();
        foreach (var entity in Held(GetRangeByType<T>()))
        {
            if (entity is T wanted)
                found.Add(wanted);
            else
                Log.Error($"LOSE type: {typeof(T).FullName} | {entity.GetType().FullName} | {entity.ID} : {entity.Amount}");
        }
        return found;
    }

    /// <summary>What the player has at least one of within the ranges of a class, of whatever class it is.</summary>
    public List<GameEntity> GetItemsOftype<T>() where T : GameEntity =>
        [.. Held(GetRangeByType<T>()).Where(entity => entity.Amount >= 1)];

    /// <summary>How much the player holds of some kinds altogether.</summary>
    public long SumOf(params ReadOnlySpan<ItemTypeE> kinds)
    {
        long sum = 0;
        foreach (var entity in _slots)
        {
            if (entity is not null && kinds.Contains(EntityKinds.Of(entity.ID)))
                sum += entity.Amount;
        }
        return sum;
    }

    /// <summary>Puts the entity into the slot of its id, replacing what was there.</summary>
    public void Add(GameEntity entity)
    {
        if (entity.ID == EntityIds.PlayerLevel)
            LogLevel($"Adding to level here 1 ----------------{entity.Amount}");
        SlotOf(entity.ID) = entity;
    }

    /// <summary>Adds an amount, which may be negative, to whatever the id holds.</summary>
    public void AddUnknowItem(int id, int amount)
    {
        if (id == EntityIds.PlayerLevel)
            LogLevel($"Adding to level here 3 ----------------{amount}");
        ref var slot = ref SlotOf(id);
        var sum = Create(id);
        sum.Amount = (slot?.Amount ?? 0) + amount;
        slot = sum;
    }

    public void DeleteEntity(int id) => SlotOf(id) = null;

    public void Clear() => Array.Clear(_slots);

    /// <summary>Empties all but the ranges of these classes.</summary>
    public void ClearExcept(params ReadOnlySpan<Type> classes)
    {
        var kept = new List<(int First, int End)>();
        foreach (var type in classes)
            kept.AddRange(GetRangeByType(type));
        kept.Sort();

        int next = 0;
        foreach (var (first, end) in kept)
        {
            if (first > next)
                Array.Clear(_slots, next, first - next);
            next = Math.Max(next, end);
        }
        Array.Clear(_slots, next, _slots.Length - next);
    }

    public static (int First, int End)[] GetRangeByType<T>() => GetRangeByType(typeof(T));

    public static (int First, int End)[] GetRangeByType(Type type) => s_classRanges.GetValueOrDefault(type, s_wholeTable);

    public static ItemTypeE GetItemTypeById(int id) => EntityKinds.Of(id);

    /// <summary>A new entity of the class that the id calls for, with amount 0.</summary>
    public static GameEntity Create(int id) => EntityKinds.Of(id) switch
    {
        ItemTypeE.RESOURCE => new ResourceItem(id),
        ItemTypeE.PRODUCT => new ProductItem(id),
        ItemTypeE.COLLECTABLE => new CollectableItem(id),
        ItemTypeE.ISLANDKEY => new IslandKeyItem(id),
        ItemTypeE.BUILDING => new BuildingItem(id),
        ItemTypeE.RECIPE => new RecipeItem(id),
        ItemTypeE.SPEEDUP => new SpeedUpItem(id),
        ItemTypeE.TOKEN => new TokenItem(id),
        ItemTypeE.ICON or ItemTypeE.CHESTTOKEN => new IconItem(id),
        ItemTypeE.EMOJI => new EmojiItem(id),
        ItemTypeE.SKILL => new SkillItem(id),
        ItemTypeE.SLOT => new SlotItem(id),
        ItemTypeE.SPELL => new SpellItem(id),
        ItemTypeE.UNIT => new UnitItem(id),
        ItemTypeE.TECH => new TechItem(id),
        ItemTypeE.FIGHT => new FightItem(id),
        ItemTypeE.QUEST => new QuestItem(id),
        ItemTypeE.COUNTER => new CounterItem(id),
        _ when id == 3600 => new IconItem(id),
        // Fights of no kind: as plain entities they would be missing from the list that the server stores.
        _ when id is >= 9000 and <= 9500 => new FightItem(id),
        _ => new GameEntity(id),
    };

    private ref GameEntity? SlotOf(int id)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(id);
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(id, EntityIds.Capacity);
        return ref _slots[id];
    }

    private IEnumerable<GameEntity> Held((int First, int End)[] ranges)
    {
        foreach (var (first, end) in ranges)
        {
            for (int id = first; id < end; id++)
            {
                if (_slots[id] is { } entity)
                    yield return entity;
            }
        }
    }

    private static void LogLevel(string text)
    {
        if (Vars.debugYellowText)
            Log.Info(text);
    }
}
