using System.Collections.Frozen;

namespace Velmor.Rules.World;

/// <summary>Where guards can stand: numbered places in the village, and ten on each ship.</summary>
public static class Formations
{
    /// <summary>Of a village's formation, or a ship: eight for troops, two for spells.</summary>
    public const int Places = 10;

    public const int FirstPlace = 13001;

    /// <summary>Of the ship at the first dock.</summary>
    public const int FirstPlaceAboard = FirstPlace + PlacesAShip;

    /// <summary>The place in the village where the chosen avatar is kept.</summary>
    public const int AvatarPlace = 13100;

    private const int FirstSpell = 13049, SecondSpell = 13050, PlacesAShip = 100;

    private static readonly int[][] s_village =
    [
        [13008, 13010, 13003, 13035, 13034, 13031, 13027, 13023, FirstSpell, SecondSpell],
        [13001, 13008, 13010, 13002, 13027, 13032, 13028, 13033, FirstSpell, SecondSpell],
        [13001, 13008, 13010, 13002, 13024, 13020, 13019, 13025, FirstSpell, SecondSpell],
        [13032, 13033, 13024, 13025, 13014, 13015, 13004, 13005, FirstSpell, SecondSpell],
        [13002, 13010, 13003, 13008, 13001, 13037, 13014, 13024, FirstSpell, SecondSpell],
        [13010, 13008, 13035, 13034, 13029, 13031, 13032, 13033, FirstSpell, SecondSpell],
    ];

    private static readonly FrozenSet<int> s_places = s_village.SelectMany(static places => places).ToFrozenSet();

    /// <summary>Each begins with its eight places for troops.</summary>
    public static IReadOnlyList<IReadOnlyList<int>> OfVillage => s_village;

    /// <summary>Every place that some formation of the village uses.</summary>
    public static IReadOnlyCollection<int> AllOfVillage => s_places;

    public static int[] OfShip(int dock) => [.. Enumerable.Range(FirstPlace + PlacesAShip * dock, Places)];

    public static bool IsInVillage(int location) => s_places.Contains(location);

    /// <summary>The last two places of each formation take a spell, the others a unit.</summary>
    public static bool IsForSpells(int location) =>
        location is FirstSpell or SecondSpell || (location >= FirstPlace + PlacesAShip && location % PlacesAShip is 9 or 10);
}
