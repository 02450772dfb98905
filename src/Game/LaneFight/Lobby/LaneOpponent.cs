using Velmor.Fight;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;

namespace Velmor.LaneFight;

/// <summary>As whom the computer appears in a lane fight.</summary>
internal static class LaneOpponent
{
    private const int HighestFactor = 49;

    public static OpponentLook Of(int fight, IReadOnlyCollection<int> units)
    {
        var look = OpponentLook.Of(FightIds.TypeOf(FightIds.OfIsland(fight)) ?? FightTypeEnum.Arena, fight, units);
        return look with
        {
            Name = fight switch
            {
                LaneFightKinds.Arena => AnyName(),
                _ when FightIds.IsIn(FightIds.UndergroundOne, fight) => NumberedName(Vars.UndergroundOneAIName, fight - FightIds.UndergroundOne.First),
                _ when FightIds.IsIn(FightIds.UndergroundTwo, fight) => NumberedName(Vars.UndergroundTwoAIName, fight - FightIds.UndergroundTwo.First),
                _ => look.Name,
            },
        };
    }

    private static string NumberedName(string key, int place) => $"{Vars.read_lok(key)} {place + 1}";

    /// <summary>A name with a number behind it, as those have who came too late for the name alone.</summary>
    private static string AnyName()
    {
        int name = Random.Shared.Next(Vars.names.Count - 1);
        return $"{Vars.names[name]}{name * Random.Shared.Next(1, HighestFactor + 1)}";
    }
}
