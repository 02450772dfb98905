using Velmor.Model;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Has the player learn the talent that all others grow from; it takes more than one point.</summary>
internal sealed class TalentRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        yield return Press(GuideNames.Profile);
        yield return Press(GuideNames.Talents);
        yield return Press(GuideNames.FirstTalent);
        yield return Press(GuideNames.LearnTalent);
        yield return Press(GuideNames.LearnTalent, until: static () => PlayerData.LevelOfSkill(SkillTree.Root) > 0 || PlayerData.PlayerSkillPoints < 1);
    }
}
