using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Sends a lab to work.</summary>
internal sealed class ResearchRoutine : SupplyRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        int tech = Quest.Subject;
        if (BuildingsController.spawnedBuildings.FirstOrDefault(building => building.FinishedLevels > 0 && building.Techs.Contains(tech)) is not { } lab)
            yield break;
        var price = ResearchOffer.For(lab).FirstOrDefault(offer => offer.Id == tech)?.Price ?? [];
        foreach (var step in Supply(price))
            yield return step;
        if (ToMake(price) is not null)
            yield break;
        yield return Open(lab);
        yield return Press($"Research {tech}");
    }
}
