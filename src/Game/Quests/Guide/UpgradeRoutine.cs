using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Raises a building, the highest of its kind.</summary>
internal sealed class UpgradeRoutine : SupplyRoutine
{
    public override IEnumerable<GuideStep> Steps() => Raise(Quest.Subject);
}
