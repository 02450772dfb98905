using Velmor.Players;
using Velmor.Rules.Content;

namespace Velmor.Rules.Tests.Content;

public class ContentTests
{
    private static readonly Lazy<IReadOnlyList<string>> s_faults = new(static () => ContentCheck.Run(ContentFolder.Path));

    /// <summary>What an author may write in place of something sound, and what he is told then.</summary>
    private static readonly (string File, string Sound, string Broken, string Fault)[] s_mistakes =
    [
        ("definitions/buildings.json", "\"max_level\": 10", "\"max_level\": 11", "buildings.json: 1001 has 11 levels, but 10 entries in level_time"),
        ("definitions/recipes.json", "\"id\": 2211,", "\"id\": 2221,", "recipes.json: the id 2221 occurs twice"),
        ("definitions/techs.json", "{\"id\": 7002, \"level\": 0}", "{\"id\": 7003, \"level\": 0}", "techs.json: 7002 is out of reach for ever"),
        ("definitions/techs.json", "\"id\": 7431,", "\"id\": 7499,", "units.json: 6131 can be neither trained nor met"),
        ("definitions/quests.json", "{\"quests\": [{\"id\": 10468, \"status\": \"collected\"}]}",
            "{\"quests\": [{\"id\": 10045, \"status\": \"collected\"}]}", "waits for itself"),
        ("definitions/quests.json", "\"counters\": [{\"id\": 11140, \"amount\": 1}]",
            "\"counters\": [{\"id\": 11141, \"amount\": 1}]", "quests.json: 10155 watches the counter 11141, which nothing raises"),
        ("definitions/quests.json", "\"counters\": [{\"id\": 11140, \"amount\": 1}]",
            "\"counters\": [{\"id\": 11134, \"amount\": 1}]", "quests.json: 10155 has the type produce, which does not lead to its goal 11134"),
        ("definitions/quests.json", "\"type\": \"fightUnder1\"", "\"type\": \"fightUnder2\"",
            "quests.json: 10201 has the type fightUnder2, which does not lead to its goal 9601"),
        ("definitions/quests.json", "\"quests\": [{\"id\": 10031, \"status\": \"collected\"}]",
            "\"quests\": [{\"id\": 10017, \"status\": \"collected\"}]", "quests.json: 10053 starts before it can be done"),
        ("definitions/quests.json", "{\"id\": 1005, \"name\": \"Farm\", \"level\": 5}",
            "{\"id\": 1005, \"name\": \"Farm\", \"level\": 3}", "quests.json: 10181 starts before 1005 has level 5, which 114 needs"),
        ("definitions/quests.json", "{\"id\": 7401, \"level\": 2}", "{\"id\": 7401, \"level\": 1}", "quests.json: 10426 is done before it starts"),
        ("definitions/quests.json", "\"auto_activate\"", "\"auto_activte\"", "'auto_activte' could not be mapped"),
        ("definitions/recipes.json", "\"shards\": 100,", "\"shards\": 100, \"time\": 5,", "'time' could not be mapped"),
        ("definitions/quests.json", "\"type\": \"baloon\"", "\"type\": \"balloon\"", "quests.json: 10008 has the type balloon, which leads nowhere"),
        ("definitions/quests.json", "\"user_level\": 4,", "\"user_level\": 40,", "quests.json: 10111 waits for level 40, which nobody reaches"),
        ("definitions/items.json", "\"Truffle Dragon\", \"type_id\": 22, \"price\": 220",
            "\"Truffle Dragon\", \"type_id\": 22, \"price\": 230", "800 chocolate shards are paid in all, 810 are needed"),
        ("definitions/buildings.json", "\"level_price_r\": [1, 60,", "\"level_price_r\": [1, 6,",
            "buildings.json: 1001 has the level_price_r 6, but its materials are worth 9 rubies"),
        ("definitions/shop.json", "\"id\": 6104,", "\"id\": 6102,", "shop.json: 3317 sells 6102, whom a beginner cannot lead yet"),
        ("definitions/fights.json", "\"island_key\": 3205", "\"island_key\": 0", "fights.json: 9513 is met nowhere"),
        ("texts/eng/units.xml", "unit_6101>", "unit_6199>", "texts: eng lacks unit_6101"),
        ("texts/srb/units.xml", "unit_6101>", "unit_6199>", "srb/units.xml: unit_6199 has no text in eng"),
        ("texts/hrv/units.xml", "unit_6101>", "unit_6199>", "hrv/units.xml: unit_6101 is not translated"),
        ("texts/hrv/market.xml", "<market_worth>Donosi {0}", "<market_worth>Donosi", "hrv: market_worth has other places for values"),
        ("definitions/quests.json", "{\"id\": 11421, \"amount\": 15}", "{\"id\": 11421, \"amount\": 18}",
            "srb: task_10111_text_finish does not name the 18 that the quest asks for"),
    ];

    [Fact]
    public void The_authored_game_is_complete_and_can_be_played_to_its_end()
    {
        if (s_faults.Value.Count > 0)
            Assert.Fail(string.Join(Environment.NewLine, s_faults.Value));
    }

    [Fact]
    public void A_fault_is_named_with_its_file_and_entry()
    {
        Assert.SkipWhen(s_faults.Value.Count > 0, "needs content without a fault of its own");
        using var copy = new ContentCopy();
        var unseen = new List<string>();
        foreach (var (file, sound, broken, fault) in s_mistakes)
        {
            string path = Path.Combine(copy.Folder, file), text = File.ReadAllText(path);
            Assert.Contains(sound, text);
            File.WriteAllText(path, text.Replace(sound, broken));
            var told = ContentCheck.Run(copy.Folder);
            File.WriteAllText(path, text);
            if (!told.Any(line => line.Contains(fault)))
                unseen.Add($"{file} with {broken} should bring \"{fault}\", and brings: {string.Join("; ", told)}");
        }
        if (unseen.Count > 0)
            Assert.Fail(string.Join(Environment.NewLine, unseen));
    }
}
