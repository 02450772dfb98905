/*
 * Calls the game's server routes one after another against the fixture's recording server and
 * compares what they send with the lines of routes.txt. The table pairs a label with a deferred
 * call; the test runs each entry, expects exactly one new request from it and turns that into one
 * line of label, verb, path and body. Calls that return a task stand in the table directly, while
 * those built on BlockingCall go through Block, which also checks their answer. Order matters
 * throughout: table, recorded requests and file lines must run in step, and the shared player
 * state has to be set before the first call.
 */
using Velmor.Developer;
using Velmor.Game.Tests.Model;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Zurazar;
using static Zurazar.HttpClient;

namespace Velmor.Game.Tests.Net;

/// <summary>Compares what each call sends, letter for letter, with the recorded texts of routes.txt.</summary>
public sealed class RouteCallTests : PlayerFixture
{
    /// <summary>
    /// Ready-made JSON text that goes to both TraderBuy and TraderSell, so their recorded lines
    /// differ only through the label and what each call does with the same goods. Changing a number
    /// here means changing both lines of routes.txt.
    /// </summary>
    private const string Goods = """[{"id":101,"price":2,"amount":3}]""";

    /// <summary>
    /// Shared by InsertRewards, SpendItems and the described village attack. The same list object
    /// reaches all three, so a call that altered it would change what the later entries work with.
    /// Two entries let a change in their order or in the way they are joined show up in the
    /// recorded text.
    /// </summary>
    private static readonly List<GameEntity> s_loot = [new(3001, 50), new(3002, 5)];

    /// <summary>
    /// The same losses that the plain AttackVillageResult entry writes out by hand: unit 6105 in
    /// slot 5 and unit 6106 in slot 6. Here they are given as objects, and AttackReports has to
    /// make the text from them, for the village attack and for the ship attack.
    /// </summary>
    private static readonly UnitSlot[] s_killed = [new() { slot_id = 5, type_id = 6105 }, new() { slot_id = 6, type_id = 6106 }];

    /// <summary>
    /// The entries are lambdas or method groups, so filling the table sends nothing; a request goes
    /// out when the test invokes the entry. The test walks them as they stand here, so a new entry
    /// needs its line at the same place in routes.txt. Labels are free text, and the part after the
    /// dot tells variants of one route apart, such as LoginApple with a token "t" and with an empty
    /// one. Keep them unique: the index initializer does not fail on a repeated label but replaces
    /// the earlier call, which would then go untested.
    /// </summary>
    private static readonly Dictionary<string, Func<Task>> s_calls = new()
    {
        ["LoginFirebase"] = () => LoginFirebase("c", null!),
        ["LoginGoogle.Link"] = () => LoginGoogle("c", "i", "u", "t"),
        ["LoginGoogle.New"] = () => LoginGoogle("c", "i", "u", ""),
        ["LoginApple.Link"] = () => LoginApple("c", "t"),
        ["LoginApple.New"] = () => LoginApple("c", ""),
        ["LoginAnonymous"] = () => LoginAnonymous(""),
        ["FirebaseIdentity"] = () => FirebaseIdentity("c"),
        ["LoginAnonymous.Blocking"] = () => Block(new LoginAnonymous(), new() { code = "c" }),
        ["LoginFirebase.Blocking"] = () => Block(new LoginFirebase(), new() { code = "c" }),
        ["LoginApple.Blocking"] = () => Block(new LoginApple(), new() { code = "c" }),
        ["LoginFacebook.Blocking"] = () => Block(new LoginFacebook(), new() { code = "c", JWT = "t" }),
        ["GetServerStatus"] = GetServerStatus,
        ["GetMetaAll"] = GetMetaAll,
        ["GetItems"] = () => GetItems(""),
        ["GetItems.Unit"] = () => GetItems("Unit"),
        ["SlotsBuildings"] = SlotsBuildings,
        ["GetBuildingsMeta"] = GetBuildingsMeta,
        ["GetMetaRecipes"] = GetMetaRecipes,
        ["GetMetaTechs"] = GetMetaTechs,
        ["GetMetaFights"] = GetMetaFights,
        ["GetItem"] = () => GetItem(101),
        ["GetItemTypes"] = GetItemTypes,
        ["GetItemRecipes"] = () => GetItemRecipes(101),
        ["GetItemBuildings"] = () => GetItemBuildings(101),
        ["GetBuildingRecipes"] = () => GetBuildingRecipes(1002),
        ["GetBuildingItems"] = () => GetBuildingItems(1002),
        ["GetMetaBuilding"] = () => GetMetaBuilding(1002),
        ["GetMetaBuildings"] = GetMetaBuildings,
        ["GetMetaQuest"] = () => GetMetaQuest(10055),
        ["GetMetaQuests"] = GetMetaQuests,
        ["GetMetaRecipe"] = () => GetMetaRecipe(2001),
        ["GetMetaTech"] = () => GetMetaTech(7001),
        ["GetMetaSettings"] = () => GetMetaSettings(3),
        ["GetPrizeList"] = GetPrizeList,
        ["SlotBuildings"] = () => SlotBuildings(5003),
        ["InsertMeta"] = () => InsertMeta("quest", 10055, "n", "{}"),
        ["InsertItemType"] = () => InsertItemType("t"),
        ["InsertRelation"] = () => InsertRelation("t", 1002, 2001),
        ["PvpResult"] = () => PvpResult("r"),
        ["Bulk2"] = Bulk2,
        ["GetVillages"] = GetVillages,
        ["GetVillage"] = () => GetVillage(-12),
        ["CreateVillage"] = CreateVillage,
        ["DeleteVillage"] = DeleteVillage,
        ["ResetVillage"] = ResetVillage,
        ["ResetUser"] = ResetUser,
        ["UpgradeVillage"] = () => UpgradeVillage(77),
        ["VillageOverwrite"] = () => VillageOverwrite("{}", "[]"),
        ["GetUser"] = GetUser,
        ["GetUserCounters"] = GetUserCounters,
        ["GetUserFight"] = GetUserFight,
        ["GetUnitStats"] = GetUnitStats,
        ["AddRubies"] = () => AddRubies(5),
        ["UserAddXP"] = () => UserAddXP(5),
        ["UserAddSkill"] = () => UserAddSkill(4434, 0),
        ["UserAddSkillPoints"] = () => UserAddSkillPoints(4434, 1),
        ["UserSkillLevelUp"] = () => UserSkillLevelUp(4434),
        ["UserUpdateName"] = () => UserUpdateName("Žoržeta \"Zo\" <3"),
        ["UserUpdateName.None"] = () => UserUpdateName(null),
        ["BuildingApplySkill"] = () => BuildingApplySkill(5003),
        ["ShipApplySkill"] = () => ShipApplySkill(1),
        ["InsertRecipe"] = () => InsertRecipe(2001),
        ["InsertFight"] = () => InsertFight("{}"),
        ["BuyToken"] = () => BuyToken(3315, 1),
        ["BuySpeedup"] = () => BuySpeedup(3101, 1),
        ["GetUserQuest"] = GetUserQuest,
        ["QuestStart"] = () => QuestStart(10055),
        ["QuestProgress"] = () => QuestProgress(10055, 1),
        ["QuestEnd"] = () => QuestEnd(10055),
        ["QuestsReset"] = QuestsReset,
        ["InsertQuest"] = () => InsertQuest("{}"),
        ["InsertQuestSingle"] = () => InsertQuestSingle(10055, "{}"),
        ["GetAchievementsStatus"] = GetAchievementsStatus,
        ["AchievementEnd"] = () => AchievementEnd(3),
        ["DailyEventStart"] = () => DailyEventStart(7),
        ["DailyEventEnd"] = () => DailyEventEnd(7),
        ["GetUserPrize"] = () => GetUserPrize(false),
        ["GetUserPrizeChart"] = GetUserPrizeChart,
        ["OpenChest"] = () => OpenChest(3601, 3602),
        ["UserGetFriendId"] = UserGetFriendId,
        ["UserGetFriendList"] = UserGetFriendList,
        ["UserAddFriendId"] = () => UserAddFriendId("F1"),
        ["UserDeleteFriendId"] = () => UserDeleteFriendId("F1"),
        ["CheckFacebookFriends"] = () => CheckFacebookFriends(null),
        ["GetUserMessages"] = GetUserMessages,
        ["ConfirmReceived"] = () => ConfirmReceived([1893456000000000001]),
        ["GetDeck"] = () => GetDeck(""),
        ["GetDeck.One"] = () => GetDeck("Deck_1"),
        ["UpdateDeck"] = () => UpdateDeck("Deck_1", new() { [6101] = new DeckDataUnits { id = 6101, level = 2 } }, 6001),
        ["UpdateDeck.Empty"] = () => UpdateDeck("Deck_1", null, 0),
        ["AddNotificationToken"] = () => AddNotificationToken("p"),
        ["GetTraderInventory"] = GetTraderInventory,
        ["TraderBuy"] = () => TraderBuy(Goods),
        ["TraderSell"] = () => TraderSell(Goods),
        ["CreateBuilding"] = () => CreateBuilding(1002, 5003, true),
        ["UpgradeBuilding"] = () => UpgradeBuilding(1002, 5003, false),
        ["DeleteBuilding"] = () => DeleteBuilding(5003, 1002),
        ["RefreshBuilding"] = () => RefreshBuilding(5003, 1002),
        ["BuildingCancelItem"] = () => BuildingCancelItem(5003),
        ["BuildingResearch"] = () => BuildingResearch(7001, 5014),
        ["BuildingSpeedup"] = () => BuildingSpeedup(3101, 5003),
        ["RubiesSpeedup"] = () => RubiesSpeedup(5003, 1),
        ["MakeItem.Passive"] = () => MakeItem(101, 5003, 2, false, true),
        ["MakeItem.Ordered"] = () => MakeItem(101, 5003, 2, true, false),
        ["BuildingStorage"] = () => BuildingStorage(5003),
        ["GetBuilding"] = () => GetBuilding(1005),
        ["InsertReward"] = () => InsertReward(3001, -20),
        ["InsertRewards"] = () => InsertRewards(s_loot),
        ["InsertRewards.None"] = () => InsertRewards([]),
        ["InsertItem"] = () => InsertItem(6101, 2),
        ["SpendItem"] = () => SpendItem(243, 1),
        ["SpendItems"] = () => SpendItems(s_loot),
        ["UnlockSlots"] = () => UnlockSlots([5001, 5002]),
        ["BuyItemRubies"] = () => BuyItemRubies(101, 1),
        ["VillageStorage"] = VillageStorage,
        ["VillageStorageInsert"] = () => VillageStorageInsert(4, 3, 13000, 0, 10, "{}"),
        ["ItemStorage"] = () => ItemStorage(101),
        ["CreateUserShop"] = CreateUserShop,
        ["GetUserShop"] = GetUserShop,
        ["GetUserShopListings"] = GetUserShopListings,
        ["UserMarketItems"] = UserMarketItems,
        ["UserMarketSearch"] = () => UserMarketSearch(211, 20, 0),
        ["UserMarketSell"] = () => UserMarketSell(1, """[{"Item":{"id":211,"amount":3,"price":40}}]"""),
        ["UserMarketSell.Nothing"] = () => UserMarketSell(1, ""),
        ["UserMarketBuy"] = () => UserMarketBuy(1, """[ {"id":42,"Item":{"id":211,"amount":3,"price":40}} ]"""),
        ["UserMarketRemove"] = () => UserMarketRemove(1, """[{"id":42}]"""),
        ["UserMarketUpdatePrice"] = () => UserMarketUpdatePrice("""[ {"id":42,"Item":{"price":7}} ]"""),
        ["UserMarketGoldTransfer"] = () => UserMarketGoldTransfer(9),
        ["UserMarketSell.Blocking"] =
            () => Block(new UserMarketSell(), new() { slot_id = 1, market_items = """[{"Item":{"id":211,"amount":3,"price":40}}]""" }),
        ["MarketBuy"] = () => MarketBuy(211, 3),
        ["MarketSell"] = () => MarketSell(211, 3),
        ["OnlineUsers"] = () => OnlineUsers(10, 0),
        ["CreateDefaultUnitSlots"] = CreateDefaultUnitSlots,
        ["CreateUnitSlot"] = () => CreateUnitSlot(13001, 1),
        ["UnitSlotAddItems"] = () => UnitSlotAddItems(13001, 6101, 1),
        ["UnitSlotRemoveItem"] = () => UnitSlotRemoveItem(13001, 6101, 1),
        ["UnitSlotAddItem"] = () => UnitSlotAddItem(13100, 3501, 1),
        ["UnitSlotRemoveItems"] = () => UnitSlotRemoveItems(13100),
        ["VillageUnitSlotStorage"] = VillageUnitSlotStorage,
        ["DeleteVillageUnitSlot"] = () => DeleteVillageUnitSlot(13100),
        ["GetVillageUnitSlot"] = () => GetVillageUnitSlot(13100),
        ["GetVillageUnitSlots"] = GetVillageUnitSlots,
        ["CreateShipUnitSlot"] = () => CreateShipUnitSlot(1, 13101, 2),
        ["ShipUnitSlotAddItem"] = () => ShipUnitSlotAddItem(1, 13101, 6101, 1),
        ["ShipUnitSlotRemoveItem"] = () => ShipUnitSlotRemoveItem(1, 13101, 6101, 1),
        ["ShipUnitSlotRemoveItems"] = () => ShipUnitSlotRemoveItems(1, 13101),
        ["ShipUnitSlotStorage"] = () => ShipUnitSlotStorage(1),
        ["DeleteShipUnitSlot"] = () => DeleteShipUnitSlot(1, 13101),
        ["GetShipUnitSlot"] = () => GetShipUnitSlot(13105, 1),
        ["GetShipUnitSlots"] = () => GetShipUnitSlots(1),
        ["ShipUnitSlotAddItem.Blocking"] = () => Block(new ShipUnitSlotAddItem(),
            new() { action = "add item", village_id = 77, dock_id = 1, location = 13101, item_id = 6101, amount = 1 }),
        ["ShipUnitSlotRemoveItem.Blocking"] = () => Block(new ShipUnitSlotRemoveItem(),
            new() { action = "remove items", village_id = 77, dock_id = 1, location = 13101, item_id = 6101, amount = 1 }),
        ["UnitSlotRemoveItem.Blocking"] = () => Block(new UnitSlotRemoveItem(),
            new() { action = "remove item", village_id = 77, location = 13100, item_id = 6101, amount = 1 }),
        ["ClanList.Blocking"] = () => Block(new ClanList(), new()),
        ["CreateShip"] = () => CreateShip(2, 1, false),
        ["UpgradeShip"] = () => UpgradeShip(2, 1, true),
        ["SendShip"] = () => SendShip(2),
        ["RefreshShip"] = () => RefreshShip(2),
        ["GetShipStorage"] = () => GetShipStorage(2),
        ["GetShip"] = () => GetShip(2),
        ["ShipVillageLoad"] = () => ShipVillageLoad(2, [new MarketItem { id = 203, amount = 5 }]),
        ["ShipVillageUnload"] = () => ShipVillageUnload(2, new[] { new { id = 203, amount = 5 } }),
        ["ShipVillageUnload.All"] = () => ShipVillageUnload(2),
        ["AttackVillageStart"] = () => AttackVillageStart(8),
        ["AttackVillageResult"] = () => AttackVillageResult(8, true, "k", """[ { "id": 6101,"amount": 3 }]""",
            """{"5":{"6105":"{"id":6105,"amount":1}}},"6":{"6106":"{"id":6106,"amount":1}}}}""", """[ { "id": 3001,"amount": 150 }]"""),
        ["AttackVillageResult.Nothing"] = () => AttackVillageResult(8, false, "k", "[]", "{}", "[]"),
        ["AttackVillageResult.Described"] = () => AttackReports.AttackVillageResult(8, true, "k", [new(6101, 3)], s_killed, s_loot),
        ["AttackVillageResult.Undefended"] = () => AttackReports.AttackVillageResult(8, true, "k", [], [], []),
        ["AttackShipResult.Described"] = () => AttackReports.AttackShipResult(9, true, "k", [new(6101, 3)], s_killed),
        ["AttackShipStart"] = () => AttackShipStart(9),
        ["AttackShipResult"] = () => AttackShipResult(9, true, "k", """[ { "id": 6101,"amount": 3 }]""", "{}"),
        ["AttackBotStart"] = () => AttackBotStart(1, 2, "Arena"),
        ["VillageRaidResult"] = VillageRaidResult,
        ["PvpStart"] = () => PvpStart(4),
        ["GetPvpRank"] = () => GetPvpRank(10, 3),
        ["ScoutVillage"] = () => ScoutVillage(8),
        ["ScoutShip"] = () => ScoutShip(9),
        ["EngagePirates"] = EngagePirates,
        ["SchedulePirates"] = () => SchedulePirates(0, 30),
        ["VillageMap"] = () => VillageMap(1, 2, 3, 4, 5),
        ["ShipMap"] = () => ShipMap(1, 2, 3, 4, 5),
    };

    /// <summary>
    /// Some arguments are chosen from the edges. UserUpdateName gets letters outside ASCII, quotes
    /// and a less-than sign, so the escaping of the body is pinned down, and also null.
    /// ConfirmReceived gets 1893456000000000001, which is too large for an int and which a double
    /// cannot hold exactly, so a detour through either would change the digits. Empty lists and
    /// empty texts have entries of their own, because a call may shape its body differently for
    /// them.
    /// </summary>
    [Fact]
    public void Every_call_sends_its_recorded_request()
    {
        // Static state, so it must be set before the loop: a call that reads it while building its
        // request would otherwise send whatever was left there. The blocking entries that carry a
        // village_id write 77 out themselves, so changing the number here means changing it in the
        // table and in routes.txt too.
        PlayerData.PlayerBaseID = 77;
        // Also static and also needed before the loop, since a call that looks at the kind of
        // fight must find the same value on each run for its line to stay the same.
        Vars.actionType = FightTypeEnum.FriendlyFight;

        // Holds the finished lines and serves as the counter of calls done so far, which the
        // request check in the loop relies on.
        var sent = new List<string>();
        foreach (var (name, call) in s_calls)
        {
            // An entry whose run yields anything but null ends the test here, so the entries after
            // it are not tried and only the first failing one is reported.
            Assert.Null(Run(call));
            // Exactly one request per call. For the third entry two lines have been collected, so
            // three requests must have arrived. Without this check a call that sent nothing would
            // be credited with the request of the entry before it, and one that sent two would
            // lose the first unnoticed.
            Assert.Equal(sent.Count + 1, Server.Requests.Count);
            // The newest request belongs to the call just made, because the count above has been
            // checked and the calls do not overlap.
            var request = Server.Requests[^1];
            // The host is cut off by its length, which leaves the path and query, so the recorded
            // lines do not depend on the server's address. With an empty body the text would end
            // in a blank; TrimEnd drops it, so the line in routes.txt needs no trailing space.
            // Blanks at the end of a real body are lost in the same way.
            sent.Add($"{name} | {request.Verb} {request.Address[Hostname.Length..]} {request.Body}".TrimEnd());
        }

        // Read from beside the test assembly and not from the working directory, so the file must
        // be copied to the output under Net. Each line is one request, which means that a body
        // containing a line break could not match.
        var recorded = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Net", "routes.txt"));
        // Compares both length and order, letter for letter: a missing line, an extra blank one,
        // two swapped entries or JSON fields in another order all fail. The expected side is the
        // file, so the message shows the recorded text first.
        Assert.Equal(recorded, sent);
    }

    /// <summary>
    /// Lets a blocking call stand in the same table as the asynchronous ones. The type of the
    /// request is inferred from the call, which is why the entries can write a bare new() for it.
    /// Send runs to its end inside this method, so the request has been recorded by the time it
    /// returns, and a failed assertion is thrown straight out of the entry.
    /// </summary>
    private static Task Block<T>(BlockingCall<T> call, T request) where T : notnull
    {
        // Starts out different from the expected "{}", so the check below proves that Send has
        // written the answer through the reference.
        var answer = "";
        Assert.True(call.Send(request, ref answer));
        Assert.Equal("{}", answer);
        // There is nothing left to wait for; the completed task only satisfies the Func<Task>
        // shape of the table.
        return Task.CompletedTask;
    }
}
