/*
 * Groups the skill tree's records as nested types, so that Level_requirements, Level_output and
 * Tech can exist beside the namespace's types of the same names. A Skill holds arrays of
 * requirements and outputs, whose entries point to further skills and techs.
 */
namespace Velmor.Rules.Definitions;

/// <summary>The records of the skill tree.</summary>
public static class SkillDataProvider
{
    public sealed class Skill
    {
        public int id { get; set; }
        public string name { get; set; } = "";

        /// <summary>The multiplier, shown as a percentage.</summary>
        public float value { get; set; }

        /// <summary>What the skill applies to.</summary>
        public int building_id { get; set; }
        public Level_requirements[] level_requirements { get; set; } = [];
        public Level_output[] level_output { get; set; } = [];
    }

    /// <summary>
    /// Differs from the namespace's own Level_requirements: it can ask for skills, but has no
    /// buildings or user level.
    /// </summary>
    public sealed class Level_requirements
    {
        public Skill[] skills { get; set; } = [];
        public Tech[] tech { get; set; } = [];
    }

    public sealed class Level_output
    {
        public Tech[] tech { get; set; } = [];
        [NotAuthored] public Skill[] skills { get; set; } = [];
        [NotAuthored] public int slot { get; set; }
    }

    public sealed class Tech
    {
        public int id { get; set; }
        public string name { get; set; } = "";
        public int level { get; set; }
    }
}
