/*
 * Fills the static definition tables in Vars from three server answers: groups of records, items
 * and building slots. CollectMetaData runs the whole load and sets finishedMeta as its last step,
 * so later calls return at once. Groups are read first, then quests are ordered by the settings
 * found among them, then items are split into units and spells. A broken group is logged and
 * passed over, while an exception in items or slots ends the attempt.
 */
using System.Text.Json;
using Velmor.Engine;
using Velmor.Model;
using Velmor.Reports;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Zurazar;
using static Velmor.Rules.Definitions.MetaAllData.MetaType;

namespace Velmor.Startup;

public partial class LoginFlow
{
    /// <summary>The definitions are loaded; they stay for the whole run.</summary>
    public static bool finishedMeta { get => Vars.HasDefinitions; private set => Vars.HasDefinitions = value; }

    /// <summary>Loads the game's definitions, once a run. An attempt that failed can be repeated.</summary>
    /// <exception cref="JsonException">An answer is missing or unreadable.</exception>
    public static async Task CollectMetaData()
    {
        Log.Info($"Login - CollectMetaData. Already finished?: {finishedMeta}");
        if (finishedMeta)
            return;
        ReportBug.SendLogManual("META", "");

        var (groupsAsked, itemsAsked, slotsAsked) = (HttpClient.GetMetaAll(), HttpClient.GetItems(""), HttpClient.SlotsBuildings());
        string groups = await groupsAsked ?? "";
        string items = await itemsAsked ?? "";
        string slots = await slotsAsked ?? "";

        // Add throws on a key that is already there, so whatever a failed attempt left must go
        // before the tables are filled again.
        Vars.ResetDefinitions();
        foreach (var group in GameJson.Read<MetaAllData[]>(groups))
            TakeGroup(group);
        // Only after the loop, since the quests and the settings with their order may come in
        // either sequence.
        OrderQuests();
        TakeItems(GameJson.Read<ItemObject[]>(items));
        foreach (var (slot, buildings) in GameJson.Read<Dictionary<int, MetaDataSlotsData[]>>(slots))
            Vars.MetaSlotsD.Add(slot, [.. buildings.Select(building => building.id)]);
        finishedMeta = true;
    }

    /// <summary>The unit definitions that come with the game.</summary>
    public static Unit_Conf[] LoadLocalMetaDataForUnits() =>
        GameJson.Read<Unit_Conf[]>(GameResources.Text("definitions/units.json") ?? "");

    /// <summary>A broken group is left where it breaks; the others count.</summary>
    private static void TakeGroup(MetaAllData group)
    {
        // Records added before the error stay, and the load still counts as finished, so the group
        // is not read again in this run.
        try
        {
            switch (group.type)
            {
                case fight: Take(group, Vars.MetaFightD, record => record.id); break;
                case quest: Take(group, Vars.MetaQuestD, record => record.id); break;
                case tech: Take(group, Vars.MetaTechD, record => record.id); break;
                case recipes: Take(group, Vars.MetaRecipeD, record => record.id); break;
                case buildings: Take(group, Vars.MetaBuildingD, record => record.id); break;
                case skills: Take(group, Vars.MetaSkillD, record => record.id); break;
                case daily_events: Take(group, Vars.MetaDailyEventD, record => record.index); break;
                case settings: TakeSettings(GameSettings.From(group.meta)); break;
            }
        }
        catch (Exception error)
        {
            Log.Error(error, $"definitions of {group.type}");
        }
    }

    private static void Take<T>(MetaAllData group, Dictionary<int, T> records, Func<T, int> keyOf)
    {
        // A repeated key throws and drops the rest of the group: ids 4, 7, 4, 9 leave only 4 and
        // 7.
        foreach (var element in group.meta)
        {
            var record = GameJson.Read<T>(element);
            records.Add(keyOf(record), record);
        }
    }

    private static void TakeSettings(GameSettings settings)
    {
        Vars.MetaMedalPointsL = [.. settings.MedalPoints];
        Vars.MetaOrderIndexL = [.. settings.OrderIndex];
        Vars.MetaTraderSamTime = [.. settings.TraderSamTime];
        Vars.MetaTraderCarlosTime = [.. settings.TraderCarlosTime];
        Vars.MetaLevelXpD = settings.LevelXp;
    }

    /// <summary>The list has the last word; a quest that it leaves out keeps its own place.</summary>
    private static void OrderQuests()
    {
        // Places count from 1: the list 30, 10 gives quest 30 place 1 and quest 10 place 2. An
        // unknown id still uses up its place.
        foreach (var (index, id) in Vars.MetaOrderIndexL.Index())
        {
            if (Vars.MetaQuestD.TryGetValue(id, out var quest))
                quest.order_index = index + 1;
        }
    }

    private static void TakeItems(ItemObject[] items)
    {
        foreach (var item in items)
            Vars.MetaItemsAllD.Add(item.id, item);

        // Local units replace only the unit records; the server's items are all in MetaItemsAllD
        // either way.
        var units = Vars.useLocalMetaData ? LoadLocalMetaDataForUnits() : RecordsOf<Unit_Conf>(items, ItemTypeE.UNIT);
        foreach (var unit in units.Where(unit => unit.id != 0))
            Vars.MetaUnitsD.Add(unit.id, unit);
        foreach (var spell in RecordsOf<Spell_Conf>(items, ItemTypeE.SPELL).Where(spell => spell.id != 0))
            Vars.MetaSpellsD.Add(spell.id, spell);
    }

    /// <summary>
    /// Reading is lazy, so an unreadable record throws in the caller's loop. Items whose meta is no
    /// JSON object are skipped, which makes the Value below certain to exist.
    /// </summary>
    private static IEnumerable<T> RecordsOf<T>(ItemObject[] items, ItemTypeE kind) =>
        items.Where(item => item.type_id == (int)kind && item.meta is { ValueKind: JsonValueKind.Object })
            .Select(item => GameJson.Read<T>(item.meta!.Value));
}
