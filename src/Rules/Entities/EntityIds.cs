namespace Velmor.Rules.Entities;

/// <summary>Ids with a meaning of their own, and the size of the id space.</summary>
public static class EntityIds
{
    public const int PlayerLevel = 1;
    public const int Wheat = 101;
    public const int Dough = 211;

    /// <summary>The two spices with which the spell kitchen begins.</summary>
    public const int DrowsyDill = 250, HoneySaffron = 273;

    /// <summary>Finds: cutlery and other things that the labs ask for.</summary>
    public const int FirstFind = 401;
    public const int Gold = 3001;
    public const int Rubies = 3002;
    public const int Experience = 3003;
    public const int SkillPoints = 3004;

    /// <summary>They buy the recipes that no lab teaches.</summary>
    public const int DonutShards = 3010;

    /// <summary>They buy the statues by the shore.</summary>
    public const int ChocolateShards = 3011;

    /// <summary>The smallest of the items that shorten work.</summary>
    public const int Hourglass = 3101;

    /// <summary>Chests are the ids from here to <see cref="LastChest"/>.</summary>
    public const int FirstChest = 3601;
    public const int LastChest = 3609;

    /// <summary>The tech that holds a unit's level has the unit's id plus this.</summary>
    public const int UnitToTech = 1300;

    /// <summary>Every stored id is below this.</summary>
    public const int Capacity = 12000;
}
