using Velmor.Rules.Entities;

namespace Velmor.Rules.Village;

/// <summary>The areas around the home island. The last fight for an area blows its clouds away.</summary>
public static class Areas
{
    /// <summary>The plots of each area, by its key.</summary>
    public static readonly IReadOnlyDictionary<int, int[]> Plots = new Dictionary<int, int[]>
    {
        [AreaIds.LaboratoryHill] = [5012, 5013, 5014, 5015],
        [AreaIds.SpiceMeadow] = [5016, 5017, 5018],
        [AreaIds.CauldronCoast] = [5019, 5020, 5021, 5030],
        [AreaIds.SouffleSummit] = [5022, 5023, 5024],
        [AreaIds.PickleDeep] = [5025, 5026],
        [AreaIds.MidnightBuffet] = [5027, 5028, 5029, 5031],
    };
}
