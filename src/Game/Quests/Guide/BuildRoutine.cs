using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Builds on a free plot.</summary>
internal sealed class BuildRoutine : SupplyRoutine
{
    public override IEnumerable<GuideStep> Steps() => Build(Quest.Subject);
}
