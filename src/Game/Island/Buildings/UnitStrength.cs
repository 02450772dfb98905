using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Island;

/// <summary>One strength of a unit, as a bar beside those of all other units.</summary>
/// <param name="TextKey">Its name.</param>
/// <param name="Bonus">What each level adds, as a gain: for the time between attacks, the seconds saved.</param>
/// <param name="Fill">From 0 to 1, where 1 is the best unit's.</param>
public sealed record UnitStrength(string TextKey, float Value, float Bonus, float Fill)
{
    // Bosses and machines of the story would make everybody else look weak.
    private static readonly int[] s_beyondCompare = [6116, 6118, 6123, 6124, 6127];

    private static readonly Measure[] s_measures =
    [
        new("txtinfoHealth", 5, 1000, unit => unit.Maxhp),
        new("txtinfoAttackDamage", 1, 100, unit => unit.Damage),
        new("txtinfoAttackSpeed", 0.2f, 10, unit => unit.Attackspeed) { LessIsBetter = true },
        new("txtinfoMovementSpeed", 0.2f, 20, unit => unit.Movespeed),
        new("txtinfoAttackRange", 0.2f, 50, unit => unit.Attackrange),
        new("txtinfoDPS", 0.1f, 500, unit => unit.Damage / unit.Attackspeed),
    ];

    /// <summary>The strengths of a unit at the player's level of it.</summary>
    public static UnitStrength[] Of(int unit) =>
        UnitHelper.GetUnitById(unit) is { } definition ? [.. s_measures.Select(measure => measure.Of(definition))] : [];

    private sealed record Measure(string TextKey, float Least, float Most, Func<Unit_Conf, float> Read)
    {
        public bool LessIsBetter { get; init; }

        public UnitStrength Of(Unit_Conf unit)
        {
            float value = At(unit, LevelsOf(unit)), perLevel = (At(unit, unit.maxlevel) - At(unit, 0)) / Math.Max(1, unit.maxlevel);
            var others = UnitHelper.GetUnitsAll().Where(other => !s_beyondCompare.Contains(other.id))
                .Select(other => At(other, Math.Min(UnitController.GetLevelForUnit(other.id) + 1, other.maxlevel)))
                .Where(other => other > Least && other < Most).Append(value);
            float fill = LessIsBetter ? others.Min() / value : value / others.Max();
            return new(TextKey, value, LessIsBetter ? -perLevel : perLevel, float.IsFinite(fill) ? Math.Clamp(fill, 0, 1) : 0);
        }

        private float At(Unit_Conf unit, int levels) => Read(unit.AtLevel(levels));

        /// <summary>A unit that the player can raise counts from level 1, an unknown one stands at its first values.</summary>
        private static int LevelsOf(Unit_Conf unit) =>
            GameEntityStorage.Instance.Get(unit.id + EntityIds.UnitToTech) is { } level ? level.Amount + 1 : 0;
    }
}
