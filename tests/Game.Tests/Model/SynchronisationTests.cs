/*
 * Follows a player record from the server's answer into what the game holds, and checks what must
 * not get through. A test fills a record, Synchronise lets the server answer with it and returns
 * the failure or null, and the test then reads Storage, PlayerData and the bulk data. These are
 * shared static state, so the order of synchronisations within a test matters: later records are
 * judged against what earlier ones left. A refused or overtaken record has to leave all of it as
 * it was.
 */
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;

namespace Velmor.Game.Tests.Model;

public sealed class SynchronisationTests : PlayerFixture
{
    [Fact]
    public void A_record_becomes_what_the_player_holds()
    {
        var record = NewRecord();
        Put(record, 3001, 250);
        Put(record, 101, 9);
        Put(record, TokenIds.TokenPirateFought, 1);
        // Both buildings are at level 2, but the idle one is held as 3 and the one still upgrading
        // as 2.
        record.Village.buildings = new()
        {
            [1] = new BulkBuilding { id = 1001, level = 2, status = "idle" },
            [2] = new BulkBuilding { id = 1002, level = 2, status = "upgrading" },
        };
        record.user.rubies = 5;
        record.user.xp = 70;
        record.user.skill_points = 3;
        record.user.recipes = new() { [1] = new BulkUserRecipe { id = 2001 } };
        record.user.tech = new() { [1] = new BulkUserTech { id = 7401, level = 6 } };
        record.user.skills = new() { [1] = new BulkUserSkills { id = 4001, level = 1, points = 5, name = "Haste" } };
        record.user.fight = new() { [1] = new BulkUserFights { id = 9420, amount = 3, fightType = 5 } };
        // The status words become amounts: collected is 4, started is 2, and a word such as
        // finished counts as 0.
        record.user.quest = new()
        {
            [1] = new BulkUserQuests { id = 10001, status = "collected" },
            [2] = new BulkUserQuests { id = 10002, status = "started" },
            [3] = new BulkUserQuests { id = 10003, status = "finished" },
        };

        Assert.Null(Synchronise(record));

        (int Id, int Amount)[] held =
        [
            (101, 9), (1001, 3), (1002, 2), (2001, 0), (3001, 250), (3002, 5), (3003, 70), (3004, 3), (3398, 1), (4001, 1),
            (5001, 1), (7401, 6), (9420, 3), (10001, 4), (10002, 2), (10003, 0),
        ];
        // Rubies, experience and skill points are held like items, under 3002, 3003 and 3004. The
        // comparison covers the whole storage in its order, so an entity too many fails as well.
        Assert.Equal(held, Storage.Get().Select(entity => (entity.ID, entity.Amount)));
        Assert.Equal((12, "Ana", 4), (PlayerData.PlayerBaseID, PlayerData.PlayerName, PlayerData.PlayerLevel));
        Assert.Equal(new PlayerData.UserSkill(4001, "Haste", 1, 5), PlayerData.UserSkills[4001]);
        Assert.Equal(6, UnitController.GetLevelForUnit(6101));
        Assert.False(Vars.tutorialMode);
        Assert.False(PlayerData.IsSyncing || PlayerData.bulkSyncing);
    }

    [Fact]
    public void Levels_and_quests_outlast_a_record_of_the_same_village_only()
    {
        var first = NewRecord();
        first.Village.buildings = new() { [1] = new BulkBuilding { id = 1001, level = 3, status = "idle" } };
        first.user.quest = new() { [1] = new BulkUserQuests { id = 10001, status = "collected" } };
        Put(first, 101, 9);
        Synchronise(first);

        // Level 1 would be held as 2, yet the 4 from the first record stays, and so does the
        // collected quest that this record lacks. The plain item 101 does fall to 0.
        var second = NewRecord();
        second.Village.buildings = new() { [1] = new BulkBuilding { id = 1001, level = 1, status = "idle" } };
        Synchronise(second);
        Assert.Equal((4, 4, 0),
            (PlayerData.GetValueForID(1001), PlayerData.GetValueForID(10001), PlayerData.GetValueForID(101)));

        // With another village id nothing is kept from before: the building is now 2 and the quest
        // 0.
        second.Village.id = 13;
        Synchronise(second);
        Assert.Equal((2, 0), (PlayerData.GetValueForID(1001), PlayerData.GetValueForID(10001)));
    }

    /// <summary>
    /// Words with a space build a record with one wrong entry; the others are sent as the whole
    /// answer just as they stand.
    /// </summary>
    [Theory]
    [InlineData("error", "Error loading user data")]
    [InlineData("{}", "required")]
    [InlineData("""{"error":"no"}""", "required")]
    [InlineData("Errors.", "cannot be read")]
    [InlineData("""{"village":null}""", "null")]
    [InlineData("<html>", "cannot be read")]
    [InlineData("building 1003", "type is not on the list")]
    [InlineData("building 1004", "don't have type")]
    [InlineData("building 1777", "don't have type")]
    [InlineData("item 12000", "12000 is no entity")]
    public void A_broken_record_changes_nothing_and_says_why(string answer, string reason)
    {
        var good = NewRecord();
        Put(good, 101, 9);
        Synchronise(good);
        var before = LoadBulkUserDataNew.bulkData;

        // The 9 of item 102 are good in themselves. If the record were taken over piece by piece,
        // they would show up although a later entry is refused.
        var broken = NewRecord();
        Put(broken, 102, 9);
        if (answer.StartsWith("building"))
            broken.Village.buildings = new() { [1] = new BulkBuilding { id = int.Parse(answer[9..]) } };
        else if (answer.StartsWith("item"))
            Put(broken, int.Parse(answer[5..]), 1);

        var failure = Synchronise(answer.Contains(' ') ? GameJson.Write(broken) : answer);

        Assert.Contains(reason, Assert.IsType<InvalidDataException>(failure).Message);
        Assert.Same(before, LoadBulkUserDataNew.bulkData);
        Assert.Equal((9, 0), (PlayerData.GetValueForID(101), PlayerData.GetValueForID(102)));
        Assert.False(PlayerData.IsSyncing);
        // Only the bare word error leads back to sign-in; the other broken answers are reported
        // and the player stays.
        Assert.Equal(answer == "error", WebExceptionReseter.ReturnToLogin);
        // A good record must still go through, which it could not if the failure had left the
        // synchronisation locked.
        Assert.Null(Synchronise(good));
    }

    [Fact]
    public void A_record_that_a_newer_one_has_overtaken_changes_nothing()
    {
        var (older, newer) = (NewRecord(), NewRecord());
        (older.read, older.user.xp, newer.read, newer.user.xp) = (1, 70, 2, 105);
        // The late request keeps waiting at the gate it met on arrival, even after Server.Gate is
        // null again, so the newer record can pass it. The answer is only made up when the gate
        // opens, hence Answer is set to the older record just before.
        var gate = Server.Gate = new TaskCompletionSource();
        var late = PlayerData.SyncEntitesWithServerData("test");
        Server.Gate = null;
        Synchronise(newer);
        Answer = GameJson.Write(older);
        gate.SetResult();
        Assert.Null(Run(() => late));
        Assert.Equal(105, PlayerData.Experience);

        // What is asked for afterwards counts, also by a server whose clock was set back.
        Synchronise(older);
        Assert.Equal(70, PlayerData.Experience);
    }

    [Fact]
    public void Less_than_nothing_is_made_up_for_on_the_server()
    {
        // Item 101 is shown as 0 and the missing 5 are asked of the server as a reward. Entity
        // 3310 may be below zero: it stays at -2, and no second request is sent for it.
        var record = NewRecord();
        Put(record, 101, -5);
        Put(record, 3310, -2);
        Synchronise(record);

        Assert.Equal((0, -2), (PlayerData.GetValueForID(101), PlayerData.GetValueForID(3310)));
        var repair = Assert.Single(Server.Requests, sent => sent.Address.EndsWith("insert_reward"));
        Assert.Equal("""{"action":"insert","village_id":12,"id":101,"amount":5}""", repair.Body);
    }
}
