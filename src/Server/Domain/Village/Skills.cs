using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

public static class Skills
{
    /// <summary>Opens a skill of the tree. One that is open already keeps its points.</summary>
    public static void Open(Turn turn, int id, int points)
    {
        if (turn.Player.Skills.ContainsKey(id))
            return;
        Growing(turn, id);
        if (points != 0)
            AddPoints(turn, id, points);
    }

    /// <summary>Spends points on a skill. The last one teaches it: no lost message can leave a paid skill unlearned.</summary>
    public static void AddPoints(Turn turn, int id, int points)
    {
        var skill = Growing(turn, id);
        if (points < 1 || points > turn.Player.SkillPoints || points > SkillTree.PointsToLearn(id) - skill.Points)
            throw new Refusal($"{points} points cannot go to skill {id}");
        skill.Points += points;
        turn.Player.SkillPoints -= points;
        if (skill.Points == SkillTree.PointsToLearn(id))
            Learn(turn, id);
    }

    public static void Learn(Turn turn, int id)
    {
        var skill = Growing(turn, id);
        if (skill.Points < SkillTree.PointsToLearn(id))
            throw new Refusal($"skill {id} lacks points");
        if (skill.Level > 0)
            return;
        skill.Level = 1;
        if (turn.Content.Skills.GetValueOrDefault(id)?.level_output is [_, var learned, ..])
        {
            foreach (var tech in learned.tech.Where(tech => tech.id != 0))
                turn.GrantTech(tech.id, 0);
        }
    }

    /// <summary>The player's record of a skill; it begins as soon as everything before it is learned.</summary>
    private static Skill Growing(Turn turn, int id)
    {
        if (turn.Player.Skills.TryGetValue(id, out var growing))
            return growing;
        var skill = turn.Content.Skills.GetValueOrDefault(id) ?? throw new Refusal($"there is no skill {id}");
        if (!SkillTree.IsOpen(skill, needed => turn.Player.Skills.GetValueOrDefault(needed)?.Level ?? 0))
            throw new Refusal($"skill {id} is closed");
        return turn.Player.Skills[id] = new Skill();
    }
}
