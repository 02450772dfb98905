using Zurazar;

namespace Velmor.Rules.Entities;

/// <summary>What the server counts of a player's deeds, for quests, daily events and missions alike.</summary>
public static class CounterIds
{
    public const int VillagesBeaten = 11001;
    public const int ShipsBeaten = 11005;
    public const int Sales = 11012;
    public const int Purchases = 11013;
    public const int SpellsCooked = 11014;
    public const int CounterPowerPoints = 11016;
    public const int MonstersBeaten = 11017;
    public const int SuperUnitsMade = 11131;
    public const int LavaIslandsBeaten = 11132;

    /// <summary>Every fight, however it ended.</summary>
    public const int Fights = 11134;

    /// <summary>Gold out of the piggy bank.</summary>
    public const int GoldSaved = 11135;
    public const int DailyTasksDone = 11136;

    private const int FirstOtherUnit = (int)CardTypeE.OrangeCatapult, LastCountedUnit = (int)CardTypeE.ReadDeadSpeedFlyRocket;
    private const int UnitToCounter = 5000;
    private const int GoodsToCounter = 11200;

    private static readonly int[] s_deeds =
    [
        VillagesBeaten, ShipsBeaten, Sales, Purchases, SpellsCooked, CounterPowerPoints,
        MonstersBeaten, SuperUnitsMade, LavaIslandsBeaten, Fights, DailyTasksDone,
    ];

    /// <summary>The counter that rises with each piece that is made of a product.</summary>
    public static int? Of(int product) => product switch
    {
        EntityIds.Wheat => 11015,
        EntityIds.Dough => 11140,
        (int)CardTypeE.CookieSquadBody => 11009,
        EntityIds.Gold => GoldSaved,
        >= FirstOtherUnit and <= LastCountedUnit => product + UnitToCounter,
        _ => EntityKinds.Of(product) switch
        {
            ItemTypeE.RESOURCE or ItemTypeE.PRODUCT => product + GoodsToCounter,
            ItemTypeE.SPELL => SpellsCooked,
            _ => null,
        },
    };

    /// <summary>The product whose pieces a counter counts, if it is a single one.</summary>
    public static int? ProductOf(int counter) => counter switch
    {
        11015 => EntityIds.Wheat,
        11140 => EntityIds.Dough,
        11009 => (int)CardTypeE.CookieSquadBody,
        GoldSaved => EntityIds.Gold,
        >= FirstOtherUnit + UnitToCounter and <= LastCountedUnit + UnitToCounter => counter - UnitToCounter,
        _ => Of(counter - GoodsToCounter) == counter ? counter - GoodsToCounter : null,
    };

    /// <summary>Whether anything raises the counter.</summary>
    public static bool IsKnown(int counter) => s_deeds.Contains(counter) || ProductOf(counter) is not null;
}
