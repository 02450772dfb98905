namespace Velmor.Rules.Entities;

/// <summary>What the server counts of a player's deeds, for quests, daily events and missions alike.</summary>
public static class CounterIds
{
    public const int VillagesBeaten = 11001;
    public const int ShipsBeaten = 11005;
    public const int Sales = 11012;
    public const int Purchases = 11013;
    public const int SpellsCooked = 11014;
    public const int BattlePoints = 11016;
    public const int MonstersBeaten = 11017;
    public const int SuperUnitsMade = 11131;
    public const int LavaIslandsBeaten = 11132;

    /// <summary>Every fight, however it ended.</summary>
    public const int Fights = 11134;

    private const int CookieSquad = 6101;
    private const int CookieSquadsTrained = 11009;

    /// <summary>The units that have a counter each: this one and all up to <see cref="LastCountedUnit"/>.</summary>
    private const int FirstCountedUnit = 6102;
    private const int LastCountedUnit = 6130;
    private const int UnitToCounter = 5000;

    public static IEnumerable<int> All =>
    [
        VillagesBeaten, ShipsBeaten, Sales, Purchases, SpellsCooked, BattlePoints, MonstersBeaten, SuperUnitsMade, LavaIslandsBeaten, Fights,
        .. ProductsCounted.Select(product => Of(product)!.Value),
    ];

    /// <summary>The goods that are counted kind by kind.</summary>
    public static IEnumerable<int> ProductsCounted =>
        [101, 211, CookieSquad, .. Enumerable.Range(FirstCountedUnit, LastCountedUnit - FirstCountedUnit + 1)];

    /// <summary>The counter that rises with each piece of a product.</summary>
    public static int? Of(int product) => product switch
    {
        101 => 11015,
        211 => 11140,
        CookieSquad => CookieSquadsTrained,
        >= FirstCountedUnit and <= LastCountedUnit => product + UnitToCounter,
        _ => EntityKinds.Of(product) == ItemTypeE.SPELL ? SpellsCooked : null,
    };
}
