using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Sends a lab to work.</summary>
internal sealed class ResearchRoutine : SupplyRoutine
{
    public override IEnumerable<GuideStep> Steps() => Study(Quest.Subject);
}
