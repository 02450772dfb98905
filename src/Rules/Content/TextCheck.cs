using System.Xml;
using System.Xml.Linq;
using Velmor.Rules.Entities;

namespace Velmor.Rules.Content;

/// <summary>Whatever a player can meet has its texts, in a table that can be read.</summary>
internal static class TextCheck
{
    private const string File = "texts/languages.xml";
    private const string MainLanguage = "eng";

    public static IEnumerable<string> Run(GameContent content, string folder)
    {
        XElement root;
        try
        {
            root = XDocument.Load(Path.Combine(folder, File), LoadOptions.PreserveWhitespace).Root!;
        }
        catch (Exception error) when (error is XmlException or IOException)
        {
            return [$"{File}: {error.Message}"];
        }
        if (root.Element(MainLanguage) is not { } main)
            return [$"{File}: the language {MainLanguage} is missing"];

        var faults = new List<string>();
        foreach (var language in root.Elements())
        {
            foreach (var twice in language.Elements().GroupBy(text => text.Name.LocalName).Where(texts => texts.Count() > 1))
                faults.Add($"{File}: {language.Name} has {twice.Key} {twice.Count()} times");
        }

        var known = main.Elements().Where(text => text.Value.Trim().Length > 0).Select(text => text.Name.LocalName).ToHashSet();
        faults.AddRange(Needed(content).Distinct().Where(key => !known.Contains(key)).Select(key => $"{File}: {MainLanguage} lacks {key}"));
        foreach (var language in root.Elements().Where(language => language != main))
        {
            faults.AddRange(language.Elements().Select(text => text.Name.LocalName).Where(key => !known.Contains(key))
                .Select(key => $"{File}: {language.Name} has {key}, which {MainLanguage} lacks"));
        }

        // The client tells crafted units from trained ones by their name.
        foreach (var unit in content.Units.Values)
        {
            string key = $"unit_{unit.id}";
            if (known.Contains(key) && main.Element(key)!.Value.Contains("Super", StringComparison.Ordinal) != unit.super)
                faults.Add($"{File}: {key} must contain \"Super\" exactly if the unit is a super unit");
        }
        return faults;
    }

    private static IEnumerable<string> Needed(GameContent content) =>
    [
        .. content.Buildings.Values.SelectMany(building => new[] { $"txtBuildName_{building.id}", $"txtBuildName_{building.name}", $"building_{building.id}" }),
        .. content.Units.Keys.SelectMany(id => new[] { $"unit_{id}", $"unit_subtitle_{id}", $"unit_desc_{id}" }),
        .. content.Spells.Keys.SelectMany(id => new[] { $"spell_name_{id}", $"spell_{id}" }),
        .. content.Recipes.Keys.Select(id => $"recipe_{id}"),
        .. content.Techs.Keys.Select(id => $"tech_{id}"),
        .. content.Skills.Keys.SelectMany(id => new[] { $"skill_title_{id}", $"skill_description_{id}" }),
        .. content.Quests.Keys.SelectMany(id => new[] { "title", "text_body", "text_finish", "dialogBoxText" }, (id, part) => $"task_{id}_{part}"),
        .. content.Items.Values.Where(item => (ItemTypeE)item.type_id is not (ItemTypeE.UNIT or ItemTypeE.SPELL or ItemTypeE.TOKEN)).Select(item => $"resource_{item.id}"),
    ];
}
