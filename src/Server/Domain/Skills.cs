namespace Velmor.Server.Domain;

public static class Skills
{
    private const int Root = 4434;

    public static int PointsToLearn(int skill) => skill == Root ? 2 : 5;

    /// <summary>Opens a skill of the tree. One that is open already keeps its points.</summary>
    public static void Open(Turn turn, int id, int points)
    {
        var skill = turn.Content.Skills.GetValueOrDefault(id) ?? throw new Refusal($"there is no skill {id}");
        if (turn.Player.Skills.ContainsKey(id))
            return;
        if (skill.level_requirements is [var first, ..]
            && first.skills.Any(needed => needed.id != 0 && turn.Player.Skills.GetValueOrDefault(needed.id) is not { Level: > 0 }))
            throw new Refusal($"skill {id} is closed");
        turn.Player.Skills[id] = new Skill();
        if (points != 0)
            AddPoints(turn, id, points);
    }

    public static void AddPoints(Turn turn, int id, int points)
    {
        var skill = turn.Player.Skills.GetValueOrDefault(id) ?? throw new Refusal($"skill {id} is closed");
        if (points < 1 || points > turn.Player.SkillPoints || points > PointsToLearn(id) - skill.Points)
            throw new Refusal($"{points} points cannot go to skill {id}");
        skill.Points += points;
        turn.Player.SkillPoints -= points;
    }

    public static void Learn(Turn turn, int id)
    {
        var skill = turn.Player.Skills.GetValueOrDefault(id) ?? throw new Refusal($"skill {id} is closed");
        if (skill.Points < PointsToLearn(id))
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
}
