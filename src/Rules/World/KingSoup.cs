namespace Velmor.Rules.World;

/// <summary>What crews on the world map are paid with.</summary>
public static class KingSoup
{
    public const int Id = 243;

    public const int ToScout = 1, ToAttack = 2;
}
