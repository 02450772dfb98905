using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Has something made, as much of it as the quest still wants.</summary>
internal class MakeRoutine : SupplyRoutine
{
    public override IEnumerable<GuideStep> Steps() => Make(Quest.Subject, Math.Max(1, Quest.Needed - Quest.Gained));
}
