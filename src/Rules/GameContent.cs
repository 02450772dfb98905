using System.Text.Json;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Rules;

/// <summary>The authored game, read from the JSON files of the content folder. Each map keeps the file's order.</summary>
public sealed class GameContent
{
    private readonly List<string> _faults = [];
    private readonly string _folder;

    private GameContent(string folder)
    {
        _folder = folder;
        Buildings = ReadById<Building_Config>("buildings", building => building.id);
        Units = ReadById<Unit_Conf>("units", unit => unit.id);
        Spells = ReadById<Spell_Conf>("spells", spell => spell.id);
        Techs = ReadById<Tech_Config>("techs", tech => tech.id);
        Recipes = ReadById<Recipe>("recipes", recipe => recipe.id);
        Fights = ReadById<Fight_Conf>("fights", fight => fight.id);
        Quests = ReadById<QuestMetaNew>("quests", quest => quest.id);
        Skills = ReadById<SkillDataProvider.Skill>("skills", skill => skill.id);
        DailyEvents = ReadById<DailyEventMetaData>("daily_events", daily => daily.index);
        ShopOffers = ReadById<ShopOffer>("shop", offer => offer.id);
        TradeRequests = ReadById<NpcTraderT>("trade_requests", request => request.id);
        Slots = Read<Dictionary<int, MetaDataSlotsData[]>>("slots") ?? [];
        SettingRecords = Read<JsonElement[]>("settings") ?? [];
        Settings = ReadSettings();
        Items = ReadById<ItemObject>("items", item => item.id);

        foreach (var unit in Units.Values.Where(unit => unit.maxlevel <= 0))
            _faults.Add($"{PathOf("units")}: unit {unit.id} needs a maxlevel above 0");
        GiveItemsTheirOwnRecords();
        foreach (var building in Buildings.Values)
            building.storage = (BuildingTypeE)building.type == BuildingTypeE.UnitStorageBuilding;
        foreach (var recipe in Recipes.Values)
            recipe.time = Items.GetValueOrDefault(recipe.product.id)?.build_time ?? 0;
        foreach (var (place, id) in Settings.OrderIndex.Index())
        {
            if (Quests.TryGetValue(id, out var quest))
                quest.order_index = place + 1;
        }
    }

    public IReadOnlyDictionary<int, Building_Config> Buildings { get; }
    public IReadOnlyDictionary<int, Unit_Conf> Units { get; }
    public IReadOnlyDictionary<int, Spell_Conf> Spells { get; }
    public IReadOnlyDictionary<int, Tech_Config> Techs { get; }
    public IReadOnlyDictionary<int, Recipe> Recipes { get; }
    public IReadOnlyDictionary<int, Fight_Conf> Fights { get; }
    public IReadOnlyDictionary<int, QuestMetaNew> Quests { get; }
    public IReadOnlyDictionary<int, SkillDataProvider.Skill> Skills { get; }

    public IReadOnlyDictionary<int, ShopOffer> ShopOffers { get; }

    /// <summary>What merchants ask for before they make up requests of their own, in this order.</summary>
    public IReadOnlyDictionary<int, NpcTraderT> TradeRequests { get; }

    /// <summary>By index.</summary>
    public IReadOnlyDictionary<int, DailyEventMetaData> DailyEvents { get; }

    /// <summary>Units and spells carry their own record in <see cref="ItemObject.meta"/>.</summary>
    public IReadOnlyDictionary<int, ItemObject> Items { get; }

    /// <summary>The buildings that may stand on each slot.</summary>
    public IReadOnlyDictionary<int, MetaDataSlotsData[]> Slots { get; }
    public GameSettings Settings { get; }

    /// <summary>The settings as they go to the client.</summary>
    public IReadOnlyList<JsonElement> SettingRecords { get; }

    /// <param name="folder">The content folder.</param>
    /// <exception cref="InvalidDataException">Files are missing or broken; the message names each with its line.</exception>
    public static GameContent Load(string folder)
    {
        var content = new GameContent(folder);
        return content._faults.Count == 0
            ? content
            : throw new InvalidDataException(string.Join(Environment.NewLine, content._faults));
    }

    /// <summary>The grouped definitions as they go to the client.</summary>
    public MetaAllData[] Grouped() =>
    [
        Group(MetaAllData.MetaType.fight, Fights.Values),
        Group(MetaAllData.MetaType.quest, Quests.Values),
        Group(MetaAllData.MetaType.tech, Techs.Values),
        Group(MetaAllData.MetaType.recipes, Recipes.Values),
        Group(MetaAllData.MetaType.buildings, Buildings.Values),
        Group(MetaAllData.MetaType.skills, Skills.Values),
        Group(MetaAllData.MetaType.achievements, Array.Empty<object>()),
        Group(MetaAllData.MetaType.daily_events, DailyEvents.Values),
        new() { type = MetaAllData.MetaType.settings, meta = [.. SettingRecords] },
    ];

    /// <summary>Reads a file of the start folder, which holds what a new player begins with.</summary>
    /// <exception cref="InvalidDataException">The file is missing or broken.</exception>
    public T ReadStart<T>(string name) =>
        ContentFile.Read<T>(Path.Combine(_folder, "start", name + ".json"));

    private static MetaAllData Group<T>(MetaAllData.MetaType type, IEnumerable<T> records) => new()
    {
        type = type,
        meta = [.. records.Select(record => JsonSerializer.SerializeToElement(record, GameJson.Options))],
    };

    private void GiveItemsTheirOwnRecords()
    {
        foreach (var item in Items.Values)
        {
            if (Units.TryGetValue(item.id, out var unit))
                item.meta = JsonSerializer.SerializeToElement(unit, GameJson.Options);
            else if (Spells.TryGetValue(item.id, out var spell))
                item.meta = JsonSerializer.SerializeToElement(spell, GameJson.Options);
        }
    }

    private GameSettings ReadSettings()
    {
        try
        {
            return GameSettings.From(SettingRecords);
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidOperationException)
        {
            _faults.Add($"{PathOf("settings")}: {error.Message}");
            return new GameSettings();
        }
    }

    private Dictionary<int, T> ReadById<T>(string kind, Func<T, int> idOf)
    {
        var records = new Dictionary<int, T>();
        foreach (var record in Read<T[]>(kind) ?? [])
        {
            if (!records.TryAdd(idOf(record), record))
                _faults.Add($"{PathOf(kind)}: the id {idOf(record)} occurs twice");
        }
        return records;
    }

    private T? Read<T>(string kind) where T : class
    {
        try
        {
            return ContentFile.Read<T>(PathOf(kind));
        }
        catch (InvalidDataException broken)
        {
            _faults.Add(broken.Message);
            return null;
        }
    }

    private string PathOf(string kind) => Path.Combine(_folder, "definitions", kind + ".json");
}
