using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Builds on a free plot.</summary>
internal sealed class BuildRoutine : SupplyRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        int building = Quest.Subject;
        if (BuildingsController.bcc?.slots
            .FirstOrDefault(slot => slot is { IsUnlocked: true, hasBuilding: false } && BuildMenu.Offers(slot, building)) is not { } slot)
        {
            Refuse(new("missingUpgrade_6"));
            yield break;
        }
        var price = ConstructionOffer.For(slot).First(offer => offer.Id == building).Price;
        foreach (var step in Supply(price))
            yield return step;
        if (ToMake(price) is not null)
            yield break;
        yield return IslandTargets.Slot(slot);
        yield return Press($"Build {building}");
    }
}
