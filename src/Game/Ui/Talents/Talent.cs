using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Village;

namespace Velmor.Ui;

/// <summary>A talent as the player has it at this moment.</summary>
public sealed class Talent(SkillDataProvider.Skill skill)
{
    public int Id => skill.id;
    public int Building => skill.building_id;
    public string Title => Vars.read_lok($"skill_title_{Id}");
    public string Description => Vars.read_lok($"skill_description_{Id}");

    /// <summary>By how many per cent it betters its figure; 0 for one that only opens others.</summary>
    public int Percentage => SkillTree.Percentage(skill);

    public int MaxPoints => SkillTree.PointsToLearn(Id);
    public int Points => PlayerData.UserSkills.GetValueOrDefault(Id).points;
    public bool IsLearned => PlayerData.LevelOfSkill(Id) > 0;
    public bool IsOpen => SkillTree.IsOpen(skill, PlayerData.LevelOfSkill);

    /// <summary>The talents that it grows from.</summary>
    public IEnumerable<int> Before => SkillTree.Before(skill);

    /// <summary>What the player is taught with it.</summary>
    public IEnumerable<int> Techs => skill.level_output.ElementAtOrDefault(1)?.tech.Select(tech => tech.id).Where(id => id != 0) ?? [];
}
