using Velmor.Rules.Definitions;

namespace Velmor.Rules.Village;

/// <summary>How talents are learned: point by point, each after those that it grows from.</summary>
public static class SkillTree
{
    /// <summary>Where the tree begins.</summary>
    public const int Root = 4434;

    /// <summary>Points that each level of the player brings.</summary>
    public const int PointsALevel = 2;

    /// <summary>Points that fill a skill, which is learned with the last of them.</summary>
    public static int PointsToLearn(int skill) => skill == Root ? 2 : 5;

    /// <summary>Whether everything that a skill grows from is learned.</summary>
    public static bool IsOpen(SkillDataProvider.Skill skill, Func<int, int> levelOfSkill) =>
        Before(skill).All(needed => levelOfSkill(needed) > 0);

    /// <summary>The skills that must be learned first.</summary>
    public static IEnumerable<int> Before(SkillDataProvider.Skill skill) =>
        skill.level_requirements is [var first, ..] ? first.skills.Select(needed => needed.id).Where(id => id != 0) : [];

    /// <summary>By how many per cent a skill betters its figure; 0 for one that has none.</summary>
    public static int Percentage(SkillDataProvider.Skill skill) => (int)MathF.Round(MathF.Abs(100 * skill.value - 100));
}
