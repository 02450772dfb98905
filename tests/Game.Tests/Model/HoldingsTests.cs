/*
 * Checks how the player's holdings are kept by id, how changes reach the server and how a won
 * fight opens the next. Calls go to the static player data and storage, and the server of the base
 * class records each request for comparison.
 */
using Velmor.Model;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Game.Tests.Model;

public sealed class HoldingsTests : PlayerFixture
{
    /// <summary>
    /// The id alone decides on class and kind, and the two do not always go together: 9420 and 9501
    /// are both a FightItem, but only the second is of the kind FIGHT.
    /// </summary>
    [Theory]
    [InlineData(101, typeof(ResourceItem), ItemTypeE.RESOURCE)]
    [InlineData(210, typeof(GameEntity), ItemTypeE.NONE)]
    [InlineData(249, typeof(ProductItem), ItemTypeE.PRODUCT)]
    [InlineData(280, typeof(ResourceItem), ItemTypeE.RESOURCE)]
    [InlineData(3600, typeof(IconItem), ItemTypeE.NONE)]
    [InlineData(3650, typeof(IconItem), ItemTypeE.CHESTTOKEN)]
    [InlineData(9420, typeof(FightItem), ItemTypeE.NONE)]
    [InlineData(9501, typeof(FightItem), ItemTypeE.FIGHT)]
    [InlineData(11999, typeof(CounterItem), ItemTypeE.COUNTER)]
    public void An_id_says_what_it_is(int id, Type type, ItemTypeE kind)
    {
        Storage.AddUnknowItem(id, 1);
        Assert.IsType(type, Storage.Get(id));
        Assert.Equal(kind, GameEntityStorage.GetItemTypeById(id));
    }

    [Fact]
    public void Adding_makes_a_new_object_and_refuses_strange_ids()
    {
        Storage.AddUnknowItem(3001, 50);
        // Keeps the old object. It must still say 50 after 20 are taken, while the storage says
        // 30, so whoever holds an item sees no later change.
        var before = Storage.Get(3001)!;
        Storage.AddUnknowItem(3001, -20);
        Assert.Equal((50, 30), (before.Amount, PlayerData.GetValueForID(3001)));
        Assert.Throws<ArgumentOutOfRangeException>(() => Storage.AddUnknowItem(-1, 1));
        // 12000 is the first id refused, as 11999 is still accepted above.
        Assert.Throws<ArgumentOutOfRangeException>(() => Storage.Get(12000));
    }

    [Fact]
    public void Changes_show_at_once_and_are_reported()
    {
        PlayerData.PlayerBaseID = 12;
        PlayerData.AddGold(50);
        PlayerData.AddResources(101, 5);
        // Taking 10 from 5 is refused as a whole, so 5 remain rather than 0 or -5.
        PlayerData.RemoveResources(101, 10);
        Assert.Equal((50, 5), (PlayerData.PlayerGolds, PlayerData.GetValueForID(101)));
        Assert.Contains("""
            "id":3001,"amount":50
            """.Trim(), Server.Requests[0].Body);

        // Holds back the server's answers, so that what happens before and after them can be told
        // apart.
        Server.Gate = new TaskCompletionSource();
        var one = PlayerData.UnlockSlot(5005);
        var several = PlayerData.UnlockSlots([5006, 5007]);
        // A single slot counts at once, several count only when the server has answered.
        Assert.Equal((1, 0), (PlayerData.GetValueForID(5005), PlayerData.GetValueForID(5006)));
        Server.Gate.SetResult();
        Run(() => Task.WhenAll(one, several));
        Assert.Equal(1, PlayerData.GetValueForID(5007));
    }

    [Fact]
    public void A_won_fight_opens_the_next_and_never_closes_one()
    {
        // The next fight already stands at 2. Winning 9501 must leave it so, whereas winning 9420
        // adds 9421 with 0.
        Storage.Add(new FightItem(9502, 2));
        Run(() => PlayerData.AddAIFight("test", 9501, 3, 5, addNext: true));
        Run(() => PlayerData.AddAIFight("test", 9420, 1, 5, addNext: true));
        string fights =
            """{"9420" : {"ID":9420,"Amount":1,"fightType":5}, "9421" : {"ID":9421,"Amount":0,"fightType":0}, """ +
            """
            "9501" : {"ID":9501,"Amount":3,"fightType":5}, "9502" : {"ID":9502,"Amount":2,"fightType":0}}
            """;
        // The fights travel as a text inside the JSON, so spaces and order count in this
        // comparison.
        Assert.Equal(fights, System.Text.Json.JsonDocument.Parse(Server.Requests[^1].Body).RootElement.GetProperty("data").GetString());
    }
}
