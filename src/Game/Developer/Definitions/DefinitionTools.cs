/*
 * Fills the Definitions group of the developer screen with tools that turn the game's loaded
 * definitions, or a picked file, into text for the developer. Several entries meet in the Offer
 * that takes three strings: it shows SQL statements and keeps a whole definition file beside them,
 * which DefinitionFile.With merges from the game's own file and the changed entries. Others show a
 * report, fetch from a server or tend the stored copies.
 */
using System.Text;
using System.Text.Json;
using pvp;
using Velmor.Engine;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Zurazar;

namespace Velmor.Developer;

/// <summary>Definitions as statements for a database and as files for <c>content/definitions</c>, and what can be told of them.</summary>
internal static class DefinitionTools
{
    private const string Group = "Definitions";

    public static void Offer()
    {
        Add("Training of units", static () =>
            Offer("techs.json", TrainingTable.Statements(), DefinitionFile.With("techs", TrainingTable.Techs, static tech => tech.id)));
        Add("Training in ten levels", static () =>
        {
            // A second file comes of this tool, because the highest level stands in the unit
            // definitions; it is only kept, and no statement is shown for it.
            Findings.Keep("units.json", DefinitionFile.With("units", TenLevels.Units(Vars.MetaTechD.Values, Vars.MetaUnitsD), static unit => unit.id));
            Offer("techs.json", TenLevels.Statements(Vars.MetaTechD.Values),
                DefinitionFile.With("techs", TenLevels.Techs(Vars.MetaTechD.Values), static tech => tech.id));
        });
        Add("Units", static () => Offer("units.json", UnitStatements(), DefinitionFile.With("units", Vars.MetaUnitsD.Values, static unit => unit.id)));
        Add("Prices of recipes", static () =>
        {
            // Worked out once as a list, so that the statement and the file tell of the same
            // recipes.
            var changed = Repriced(Vars.MetaRecipeD.Values, Vars.MetaItemsAllD);
            Offer("recipes.json", PriceStatement(changed), DefinitionFile.With("recipes", changed, static recipe => recipe.id));
        });
        // Ships and pirates bring their troops along: the table has nothing to say about them.
        Add("Fights", static () => Offer("fights.json", FightTable.Statement(Vars.MetaFightD.Values.Where(static fight => fight.units.Length > 0)),
            DefinitionFile.With("fights", Vars.MetaFightD.Values.Select(FightTable.Convert), static fight => fight.id)));
        Add("Items of a file", static () => Findings.Read("Items", static files => FromFile(files[0]), "items.json"));
        Add("Strength of units", static () => Findings.Show("Strength of units", Ratings(Vars.MetaUnitsD.Values)));
        Add("Underground events", static () => Offer("daily_events.json", string.Join('\n', UndergroundEvents.Make()),
            DefinitionFile.With("daily_events", UndergroundEvents.Definitions(Vars.MetaFightD.Keys), static daily => daily.index)));
        Add("Trim an event", static () => Findings.Read("Event", static files => UndergroundEvents.Trim(files[0]), "event.json"));
        DeveloperScreen.Add(Group, "All from the server", static () => Findings.Show("All definitions", HttpClient.GetMetaAll()));
        DeveloperScreen.Add(Group, "Items from the server", static () => Findings.Show("Items", HttpClient.GetItems()));
        DeveloperScreen.Add(Group, "Those of fight hosts", static async () => Findings.Show("Definitions of fight hosts", await PhCommunication.Compare()));
        Add("Delete the copies", static () => Findings.Show("Copies deleted", $"{StoredDefinitions.Delete()}"));
        Add("Keep a copy of each", static () => Findings.Show("Copies", StoredDefinitions.Refresh()));
        Add("Look at the copies", static () => Findings.Show("Copies", StoredDefinitions.Compare()));
    }

    /// <summary>Recipes that cost other than what they make.</summary>
    internal static List<Recipe> Repriced(IEnumerable<Recipe> recipes, IReadOnlyDictionary<int, ItemObject> items)
    {
        var changed = new List<Recipe>();
        foreach (var recipe in recipes)
        {
            // A recipe is passed over when its product is unknown, as there is no price to take,
            // or when the prices already agree.
            if (!items.TryGetValue(recipe.product.id, out var product) || product.price_r == recipe.price_r)
                continue;
            // A copy by way of JSON, so that the new price does not reach the recipe that the
            // running game holds.
            var copy = GameJson.Read<Recipe>(GameJson.Write(recipe));
            copy.price_r = product.price_r;
            changed.Add(copy);
        }
        return changed;
    }

    /// <summary>Without a recipe to change there is no statement either: a database would refuse an empty one.</summary>
    internal static string PriceStatement(IReadOnlyList<Recipe> changed)
    {
        if (changed.Count == 0)
            return "";
        // One statement serves the whole list: recipes 12 at 50 and 15 at 80 give two WHEN lines
        // and WHERE id IN (12,15). The WHERE is needed, because a CASE without a match yields NULL
        // and would wipe the price of every other recipe.
        var text = new StringBuilder("UPDATE public.recipes\nSET price_r = CASE\n");
        foreach (var recipe in changed)
            text.Append($"WHEN id = {recipe.id} THEN {recipe.price_r}\n");
        return text.Append($"END\nWHERE id IN ({string.Join(',', changed.Select(static recipe => recipe.id))});").ToString();
    }

    /// <summary>
    /// Rates a unit by a tenth of its maxhp plus damage over attackspeed and lists the weakest
    /// first. With maxhp 500, damage 40 and attackspeed 2 that is 50 + 20 = 70, and at energy 5 the
    /// rating per energy is 14.
    /// </summary>
    internal static string Ratings(IEnumerable<Unit_Conf> units) => JsonSerializer.Serialize(new
    {
        UnitRatingsList = units.Select(static unit => (Unit: unit, Rating: unit.maxhp / 10f + unit.damage / unit.attackspeed))
            .OrderBy(static rated => rated.Rating)
            // A unit without energy is never played; JSON has no infinity for it.
            .Select(static rated => new
            {
                rated.Unit.id,
                rated.Unit.name,
                rating = rated.Rating,
                ratingPerEnergy = rated.Unit.energy > 0 ? rated.Rating / rated.Unit.energy : 0,
            }),
    });

    /// <param name="json">A list of definitions, each as it is or as the text of one.</param>
    internal static string FromFile(string json)
    {
        // Throws when the text is no JSON, its root is no array or an entry lacks a whole number
        // as id, so a file that is only partly good gives no statements at all.
        using var list = JsonDocument.Parse(json);
        var definitions = new List<(int, string)>();
        foreach (var entry in list.RootElement.EnumerateArray())
        {
            // A string entry is unescaped to the definition inside it; any other is taken just as
            // the file writes it. This text goes into meta, and the parse below serves only to
            // find the id.
            string text = entry.ValueKind == JsonValueKind.String ? entry.GetString()! : entry.GetRawText();
            using var definition = JsonDocument.Parse(text);
            definitions.Add((definition.RootElement.GetProperty("id").GetInt32(), text));
        }
        return SqlText.Update("items", definitions);
    }

    /// <summary>
    /// Units are written to the table items, each with its full record on one line as the new meta.
    /// </summary>
    private static string UnitStatements() => SqlText.Update("items", Vars.MetaUnitsD.Values.Select(static unit => (unit.id, DefinitionFile.Line(unit))));

    /// <summary>
    /// The file is kept first, for the place that Keep returns goes into the log; Findings.Show
    /// gets the statements alone.
    /// </summary>
    private static void Offer(string file, string statements, string definitions)
    {
        string place = Findings.Keep(file, definitions);
        Findings.Show(file, statements);
        Log.Info($"The same as a definition file: {place}");
    }

    private static void Add(string title, Action action) => DeveloperScreen.Add(Group, title, action);
}
