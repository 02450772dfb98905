using Velmor.Rules.Quests;
using Velmor.Tutorials;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Has the helper explain something, and waits until she has.</summary>
internal sealed class LessonRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (UIController.uic is not { Narrator: var narrator } || MiniNPCcharacter.instance is not { scenarioRunning: false } helper)
            yield break;
        switch (Quest.Definition.type)
        {
            case nameof(QuestTypeE.IntroductionToIsland):
                helper.StartScenario0();
                break;
            case nameof(QuestTypeE.IntroductionToIsland2):
                helper.StartScenario0b();
                break;
            default:
                helper.StartScenario1(Quest.Id);
                break;
        }
        yield return new() { Target = narrator.Target, Until = () => !helper.scenarioRunning, FingerAfter = double.PositiveInfinity };
    }
}
