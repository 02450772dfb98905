namespace Velmor.Rules.Entities;

/// <summary>The areas around the home island, by their keys.</summary>
public static class AreaIds
{
    public const int LaboratoryHill = 3201;
    public const int CauldronCoast = 3202;
    public const int SouffleSummit = 3203;
    public const int PickleDeep = 3204;
    public const int MidnightBuffet = 3205;
    public const int SpiceMeadow = 3206;
}
