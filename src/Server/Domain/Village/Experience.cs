using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

public static class Experience
{
    public static void AddExperience(this Turn turn, int amount)
    {
        if (amount < 0)
            throw new Refusal("experience never falls");
        var player = turn.Player;
        player.Xp = (int)Math.Min(int.MaxValue, (long)player.Xp + amount);

        while (turn.Content.Settings.LevelXp.TryGetValue(player.Level + 1, out int needed) && player.Xp >= needed)
        {
            player.Level++;
            player.SkillPoints += SkillTree.PointsALevel;
        }
    }
}
