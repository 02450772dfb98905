namespace Velmor.Server.Domain;

/// <summary>Buildings and places with a rule of their own.</summary>
public static class BuildingIds
{
    public const int Bank = 1002;
    public const int SpellKitchen = 1013;
    public const int Barracks = 1015;
    public const int RecipeHouse = 1016;

    /// <summary>The mines that fights are rewarded with stand here.</summary>
    public static bool IsMineLocation(int location) => location is >= 5100 and <= 5103;
}
