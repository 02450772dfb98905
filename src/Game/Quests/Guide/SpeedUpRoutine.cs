using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Quests;

/// <summary>Shows how work is hurried: of troops in training, or of a lab.</summary>
internal sealed class SpeedUpRoutine : SupplyRoutine
{
    /// <summary>What ends in so many seconds is over before anybody has pressed anything.</summary>
    private const int TooLate = 4;

    public override IEnumerable<GuideStep> Steps()
    {
        bool isResearch = Quest.Id != QuestIds.HurryTroops;
        if (Busy(isResearch) is null && !isResearch)
        {
            // Nobody is in training whom the player could hurry.
            foreach (var step in Make((int)CardTypeE.CookieSquadBody, 1))
                yield return step;
        }
        else if (Busy(isResearch) is null && NextResearch() is { } next)
        {
            foreach (var step in Study(next))
                yield return step;
            double latest = Time.RealNow + OrderSeconds;
            yield return new() { Until = () => BuildingsController.thereIsResearching || Time.RealNow > latest };
        }
        if (Busy(isResearch) is not { } busy)
            yield break;
        yield return Open(busy);
        yield return Press("Speed up");
    }

    private static int? NextResearch() => BuildingsController.spawnedBuildings.SelectMany(ResearchOffer.For)
        .OrderBy(static offer => offer.Refusal is null ? 0 : 1).FirstOrDefault()?.Id;

    private static Building? Busy(bool isResearch) => BuildingsController.spawnedBuildings.FirstOrDefault(building =>
        building.Work is { SecondsLeft: > TooLate } work && (isResearch
            ? work.Kind == WorkKind.Research
            : work.Kind == WorkKind.Production && EntityKinds.Of(work.Subject) == ItemTypeE.UNIT));
}
