using Velmor.Engine.Ui;
using Velmor.Rules.Entities;
using Velmor.Rules.World;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Quests;

/// <summary>Places a guard before the village.</summary>
internal sealed class DefenceRoutine : SupplyRoutine
{
    private const int BeforeTheGate = 13031, CookieSquad = 6101;

    public override IEnumerable<GuideStep> Steps()
    {
        if (GameEntityStorage.Instance.SumOf(ItemTypeE.UNIT) == 0)
        {
            // Somebody has to stand guard.
            foreach (var step in Make(CookieSquad, 1, wanted: BuildingIds.Garrison))
                yield return step;
            yield break;
        }
        foreach (var step in Tap(GuideNames.Defence))
            yield return step;
        // The field comes with its guards.
        yield return Press(GuideNames.FirstDefender, brings: GuideNames.FirstDefender);
        // Guards stay where they were posted, also when the player has left without this word.
        if (UiRoot.Find(GuideNames.DefenceReady) is null)
        {
            // Not every formation has the same places.
            int place = Formations.AllOfVillage.Where(static place => !Formations.IsForSpells(place)).Prepend(BeforeTheGate)
                .FirstOrDefault(static place => UiRoot.Find(GuideNames.DefenceSlot(place)) is not null);
            yield return Press(GuideNames.DefenceSlot(place));
            yield return Press(GuideNames.FirstDefender);
        }
        yield return Press(GuideNames.DefenceReady);
    }
}
