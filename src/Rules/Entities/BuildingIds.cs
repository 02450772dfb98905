/*
 * Names single building ids, which lie within 1001 to 1999, the range that EntityKinds.Of reports
 * as BUILDING.
 */
namespace Velmor.Rules.Entities;

/// <summary>Buildings with a rule of their own.</summary>
public static class BuildingIds
{
    public const int Headquarters = 1001;
    public const int Bank = 1002;
    public const int Farm = 1005;
    public const int Mill = 1006;
    public const int SpellKitchen = 1013;
    public const int Barracks = 1015;
    public const int MainStorage = 1019;
    public const int Garrison = 1020;
    public const int FoodLab = 1032;
}
