/*
 * Holds one block of state values that quest definitions use for several purposes. ReachCheck
 * tests such a block against what has been reached, and WordingCheck takes from it the numbers
 * that a quest's text must name. The lists start empty, and ReachCheck reads an empty list as no
 * demand.
 */
namespace Velmor.Rules.Definitions;

/// <summary>A block of the player's state: what a quest asks, grants, or found when it started.</summary>
public sealed class GeneralMeta
{
    public int user_level { get; set; }
    public int xp { get; set; }
    public int rubies { get; set; }
    public Items[] items { get; set; } = [];
    /// <summary>
    /// Levels count from 0 in a quest's goal: WordingCheck expects a level of 2 to appear as 3 in
    /// the text of an upgrade quest.
    /// </summary>
    public Buildings[] buildings { get; set; } = [];
    public Counters[] counters { get; set; } = [];
    public Techs[] tech { get; set; } = [];
    public Recipes[] recipes { get; set; } = [];
    public Fights[] fight { get; set; } = [];
    public Quests[] quests { get; set; } = [];
    public Skills[] skills { get; set; } = [];
    public int skill_points { get; set; }

    public sealed class Items
    {
        public int id { get; set; }
        public int amount { get; set; }
        public string name { get; set; } = "";
    }

    public sealed class Counters
    {
        public int id { get; set; }
        public int amount { get; set; }
    }

    public sealed class Techs
    {
        public int id { get; set; }
        public string name { get; set; } = "";
        /// <summary>
        /// As a demand, 0 asks only that the tech is on offer, another value that it is researched.
        /// </summary>
        public int level { get; set; }
    }

    public sealed class Fights
    {
        public int id { get; set; }
        public int amount { get; set; }
    }

    public sealed class Quests
    {
        public int id { get; set; }
        public string status { get; set; } = "";
    }

    public sealed class Skills
    {
        public int id { get; set; }
        public string name { get; set; } = "";
        public int level { get; set; }
        [NotAuthored] public int points { get; set; }
    }
}
