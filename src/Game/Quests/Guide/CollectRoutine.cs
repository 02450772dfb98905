using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Takes what a building has made by itself.</summary>
internal sealed class CollectRoutine : SupplyRoutine
{
    public override IEnumerable<GuideStep> Steps() => Harvest(Quest.Subject);
}
