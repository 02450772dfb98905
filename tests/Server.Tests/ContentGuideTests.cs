/*
 * Holds the authors' guide to the content files against the records those files are read into. The
 * guide is cut into sections, and the member names in its tables are compared with those that
 * Collect finds through the JSON type information. Differences count both ways: a member without a
 * line, and a line without a member. A new settable member therefore needs a line in the guide
 * before this test passes.
 */
using System.Text.Json.Serialization.Metadata;
using System.Text.RegularExpressions;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public class ContentGuideTests
{
    private const string General = "Everywhere";

    /// <summary>What the files hold, by the sections of the guide that explain it.</summary>
    private static readonly (string Section, Type[] Records)[] s_sections =
    [
        ("buildings.json, techs.json", [typeof(Building_Config), typeof(Tech_Config), typeof(MetaDataSlotsData)]),
        ("recipes.json, items.json, shop.json, trade_requests.json", [typeof(Recipe), typeof(ItemObject), typeof(ShopOffer), typeof(NpcTraderT)]),
        ("units.json, spells.json", [typeof(Unit_Conf), typeof(Spell_Conf)]),
        ("fights.json", [typeof(Fight_Conf)]),
        ("quests.json", [typeof(QuestMetaNew)]),
        ("daily_events.json, skills.json", [typeof(DailyEventMetaData), typeof(SkillDataProvider.Skill)]),
        ("../start, ../gifts.json", [typeof(StartVillage), typeof(Gifts)]),
    ];

    [Fact]
    public void Each_member_that_an_author_may_set_has_its_line_and_no_other_has_one()
    {
        string guide = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "definitions", "README.md"));
        // The text before the first heading is dropped, and the heading line becomes the key, so
        // it must match the name in s_sections to the letter. Names are the backquoted words in
        // the first cell of a row: a cell with `a`, `b` explains both.
        var explained = guide.Split("\n## ")[1..].ToDictionary(
            static section => section[..section.IndexOf('\n')],
            static section => Regex.Matches(section, @"^\| (.*?) \|", RegexOptions.Multiline)
                .SelectMany(static row => Regex.Matches(row.Groups[1].Value, "`(.*?)`"), static (_, member) => member.Groups[1].Value).ToHashSet());
        // Faults are gathered and reported together, so one run shows the whole list.
        var faults = new List<string>();
        var everything = new HashSet<string>();
        foreach (var (section, records) in s_sections)
        {
            var members = new HashSet<string>();
            // Each record starts with an empty set of seen types, while the names go into one set
            // for the section.
            foreach (var record in records)
                Collect(record, members, []);
            everything.UnionWith(members);
            // A line in the general section is as good as one in the member's own.
            faults.AddRange(members.Except(explained[section]).Except(explained[General]).Select(member => $"{section}: {member} is not explained"));
            faults.AddRange(explained[section].Except(members).Select(member => $"{section}: there is no {member}"));
        }
        // A general line belongs to no single section, so it can only be judged once the members
        // of the last one are known.
        faults.AddRange(explained[General].Except(everything).Select(static member => $"{General}: there is no {member}"));
        if (faults.Count > 0)
            Assert.Fail(string.Join(Environment.NewLine, faults));
    }

    /// <summary>
    /// Adds the JSON names of the settable members of a type and of the types within it. Simple
    /// values such as numbers and texts have neither elements nor members and end the descent.
    /// </summary>
    private static void Collect(Type type, HashSet<string> members, HashSet<Type> seen)
    {
        var info = ContentFile.Authored.GetTypeInfo(type);
        // Lists and dictionaries add no names themselves; their element type is looked at instead.
        if (info.ElementType is { } element)
        {
            Collect(element, members, seen);
        }
        else if (info.Kind == JsonTypeInfoKind.Object && seen.Add(type))
        {
            // Members without a setter cannot be given in a file, so they need no line.
            foreach (var member in info.Properties.Where(static member => member.Set is not null))
            {
                members.Add(member.Name);
                Collect(member.PropertyType, members, seen);
            }
        }
    }
}
