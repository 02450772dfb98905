using Velmor.Rules.Definitions;

namespace Velmor.Rules.LaneFight;

/// <summary>How far a side has trained the unit that one of its cards brings.</summary>
public delegate int LevelOfCard(int side, int card, int kind);

internal static class Training
{
    /// <param name="level">Null leaves the unit at the level of its definition.</param>
    public static Unit_Conf? Train(this Unit_Conf? unit, LevelOfCard? level, int side, int card) =>
        unit is null || level is null ? unit : unit.AtLevel(level(side, card, unit.id));
}
