using Velmor.Rules.Entities;

namespace Velmor.Model;

/// <summary>How far the player has come.</summary>
public static partial class PlayerData
{
    /// <summary>The level that the player sees.</summary>
    public static int ShownLevel => Math.Max(1, PlayerLevel);

    public static int Experience => GetValueForID(EntityIds.Experience);

    /// <summary>The experience at which the next level starts; the present experience at the last level.</summary>
    public static int ExperienceOfNextLevel => Vars.MetaLevelXpD.TryGetValue(ShownLevel + 1, out int next) ? next : Experience;

    /// <summary>The experience at which this level started.</summary>
    public static int ExperienceOfLevel => Vars.MetaLevelXpD.GetValueOrDefault(ShownLevel);

    /// <summary>How far the player has come from this level to the next, from 0 to 1; full at the last level.</summary>
    public static float LevelShare
    {
        get
        {
            int start = ExperienceOfLevel, needed = ExperienceOfNextLevel - start;
            return Vars.MetaLevelXpD.ContainsKey(ShownLevel + 1) && needed > 0
                ? Math.Clamp((Experience - start) / (float)needed, 0, 1)
                : 1;
        }
    }
}
