using Velmor.Fight;
using Velmor.Model;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>Whoever loses is told what can be done at that moment, not what would be nice to have.</summary>
public sealed class TroopAdviceTests : IslandGame
{
    private const int Cookie = 6101, Clementine = 6102, Leopold = 6104, Richie = 6105, Melvin = 6114, Beanie = 6121, Chockball = 6117, SuperCookie = 6131;
    private const int CookieRecipe = 2501;

    protected override string Start => "settled";

    [Fact]
    public void Cards_are_asked_for_only_where_they_can_be_had()
    {
        Hold(EntityIds.Gold, 100000);
        Level(2, [.. Garrison.GarrisonAvailableUnitIds]);
        foreach (int unit in new[] { Cookie, Leopold, Melvin })
            Hold(unit, 0);
        Assert.Equal(["fight_advice_cards"], Advice(Cookie, Leopold, Melvin));
        // Nobody trains him before a quest has brought his recipe.
        Assert.Empty(Advice(Melvin));

        Hold(Cookie, 10);
        Assert.Equal("fight_advice_train", Advice(Cookie, Melvin)[0]);
        Hold(EntityIds.Gold, 10);
        Assert.Equal(["fight_advice_gold"], Advice(Cookie, Melvin));

        Hold(Cookie, 0);
        Hold(Chockball, 10000);
        Assert.Equal(["fight_advice_room"], Advice(Cookie, Melvin));
    }

    [Fact]
    public void Who_waits_outside_or_at_home_is_named()
    {
        Assert.True(Do(At(SlotIds.Barracks).ProductionFromResourcesClick(4, CookieRecipe, rubies: false)));
        Hold(EntityIds.Gold, 100000);
        Hold(Cookie, 0);
        Level(1, [.. Garrison.GarrisonAvailableUnitIds]);
        Assert.Equal(["fight_advice_cards"], Advice(Cookie));
        ServerClock.Advance(TimeSpan.FromHours(1));
        Assert.Equal(["fight_advice_collect"], Advice(Cookie));

        Level(6, Beanie);
        Assert.Equal("fight_advice_swap", Advice(Cookie, Clementine, Leopold, Richie, Melvin)[1]);
        Level(12, Cookie, Leopold);
        Assert.Equal(["fight_advice_garrison"], Advice(Cookie, Leopold));
        // Nobody takes her place for a few levels more.
        Assert.DoesNotContain("fight_advice_swap", Advice(Cookie, Leopold, SuperCookie));
    }

    /// <summary>Where no texts are read, their keys stand for them.</summary>
    private static string[] Advice(params int[] deck) => [.. TroopAdvice.For(deck)];

    private static void Hold(int id, int amount)
    {
        GameEntityStorage.Instance.DeleteEntity(id);
        GameEntityStorage.Instance.AddUnknowItem(id, amount);
    }

    private static void Level(int level, params int[] units)
    {
        foreach (int unit in units)
            GameEntityStorage.Instance.Add(new TechItem(unit + EntityIds.UnitToTech, level));
    }
}
