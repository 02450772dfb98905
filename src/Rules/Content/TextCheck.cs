/*
 * Compares the language tables with the content and returns each fault as a line of text. Run
 * reads the tables first and gives up with a single message if one is broken or the main language
 * is absent. The keys that have text in the main language then serve as the yardstick for what the
 * content needs, for stray keys and for the translations. WordingCheck adds its faults on the
 * wording itself.
 */
using Velmor.Rules.Entities;

namespace Velmor.Rules.Content;

/// <summary>Whatever a player can meet has its texts, in a table that can be read.</summary>
internal static class TextCheck
{
    private const string MainLanguage = "eng";

    /// <summary>The other languages that a player can choose; nobody should read half a game in English there.</summary>
    private static readonly string[] s_translations = ["srb", "hrv"];

    public static IEnumerable<string> Run(GameContent content, string folder)
    {
        var faults = new List<string>();
        Dictionary<string, ILookup<string, (string File, string Key, string Text)>> tables;
        try
        {
            // A lookup keeps a repeated key with all its texts, where a dictionary would throw
            // before it could be reported. Both conversions read at once, so a broken table fails
            // inside the try.
            tables = LanguageTable.Languages(folder)
                .ToDictionary(language => language, language => LanguageTable.Read(folder, language).ToLookup(text => text.Key));
        }
        catch (InvalidDataException broken)
        {
            return [broken.Message];
        }
        if (!tables.TryGetValue(MainLanguage, out var main))
            return [$"texts: the language {MainLanguage} is missing"];

        foreach (var twice in tables.Values.SelectMany(table => table).Where(texts => texts.Count() > 1))
            faults.Add($"{string.Join(" and ", twice.Select(text => text.File))}: {twice.Key} occurs {twice.Count()} times");

        // Blank text counts as none. Where a key occurs twice, the first text decides, here and
        // below.
        var known = main.Where(texts => texts.First().Text.Trim().Length > 0).Select(texts => texts.Key).ToHashSet();
        faults.AddRange(Needed(content).Distinct().Where(key => !known.Contains(key)).Select(key => $"texts: {MainLanguage} lacks {key}"));
        // The main table is included, so a key left blank there is reported here too, besides
        // being lacking if the content needs it.
        faults.AddRange(tables.Values.SelectMany(table => table).Where(texts => !known.Contains(texts.Key))
            .Select(texts => $"{texts.First().File}: {texts.Key} has no text in {MainLanguage}"));
        foreach (string language in s_translations)
        {
            // A missing table gives an empty set, so each known key is reported as untranslated.
            var translated = tables.GetValueOrDefault(language)?.Where(texts => texts.First().Text.Trim().Length > 0)
                .Select(texts => texts.Key).ToHashSet() ?? [];
            faults.AddRange(known.Where(key => !translated.Contains(key)).Order(StringComparer.Ordinal)
                .Select(key => $"{language}/{Path.GetFileName(main[key].First().File)}: {key} is not translated"));
        }

        var sources = main.ToDictionary(static texts => texts.Key, static texts => texts.First().Text);
        // The main language runs against itself: its marks match, and the quest tests remain. A
        // translation without a table is passed over here.
        foreach (string language in s_translations.Prepend(MainLanguage).Where(tables.ContainsKey))
        {
            var texts = tables[language].ToDictionary(static texts => texts.Key, static texts => texts.First().Text);
            faults.AddRange(WordingCheck.Run(content, language, texts, sources));
        }

        // The client tells crafted units from trained ones by their name.
        foreach (var unit in content.Units.Values)
        {
            string key = $"unit_{unit.id}";
            // The test of known comes first because First would throw on a key without entries;
            // Needed already gets such a unit reported.
            if (known.Contains(key) && main[key].First().Text.Contains("Super", StringComparison.Ordinal) != unit.super)
                faults.Add($"{main[key].First().File}: {key} must contain \"Super\" exactly if the unit is a super unit");
        }
        return faults;
    }

    /// <summary>
    /// Keys may repeat, for example when two buildings share a name, so Run takes them once. Quest
    /// 7 gives task_7_title, task_7_text_body, task_7_text_finish and task_7_dialogBoxText.
    /// </summary>
    private static IEnumerable<string> Needed(GameContent content) =>
    [
        .. content.Buildings.Values.SelectMany(building => new[] { $"txtBuildName_{building.name}", $"building_{building.id}" }),
        .. content.Units.Keys.SelectMany(id => new[] { $"unit_{id}", $"unit_subtitle_{id}", $"unit_desc_{id}" }),
        .. content.Spells.Keys.SelectMany(id => new[] { $"spell_name_{id}", $"spell_{id}" }),
        .. content.ShopOffers.Keys.Select(id => $"shop_offer_{id}"),
        .. content.Recipes.Keys.Select(id => $"recipe_{id}"),
        .. content.Techs.Keys.Select(id => $"tech_{id}"),
        .. content.Skills.Keys.SelectMany(id => new[] { $"skill_title_{id}", $"skill_description_{id}" }),
        .. content.Quests.Keys.SelectMany(id => new[] { "title", "text_body", "text_finish", "dialogBoxText" }, (id, part) => $"task_{id}_{part}"),
        .. content.Items.Values.Where(item => (ItemTypeE)item.type_id is not (ItemTypeE.UNIT or ItemTypeE.SPELL or ItemTypeE.TOKEN))
            .Select(item => $"resource_{item.id}"),
    ];
}
