using Velmor.Engine.Scenes;
using Velmor.Engine.Services;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>
/// Plans a notice for the end of each running work, for those who asked for it: once, or always. It waits outside the
/// game, so it is told also when the player fights, has minimised the game or opens it again the next day.
/// </summary>
public sealed class WorkNotices(BuildingsController island) : Component
{
    private const double Interval = 1;

    private double _next;

    protected override void OnCreated() => island.WorkFinished += Celebrate;

    protected override void OnFrame()
    {
        if (Time.RealNow < _next || !BuildingsController.BuildingControlerLoadedVillage)
            return;
        _next = Time.RealNow + Interval;
        foreach (var slot in island.slots)
            Plan($"work on {slot.locationID}", slot.Building?.Work);
    }

    /// <summary>What was sped up comes earlier, what was paid for needs no notice any more.</summary>
    private static void Plan(string name, RunningWork? work)
    {
        if (work is null || !UIController.IsWanted(WishFor(work.Kind, work.Subject)))
        {
            LocalNotifications.Cancel(name);
            return;
        }
        string text = work.Kind switch
        {
            WorkKind.Construction => "txtBuildingCompleted",
            WorkKind.Upgrade => "txtUpgradeCompleted",
            WorkKind.Research => "txtResearchCompleted",
            _ => "txtProductionCompleted",
        };
        // One for the whole order, not one a piece.
        int end = work.Kind == WorkKind.Production ? work.Building.TimeStamps.Max() : work.End;
        LocalNotifications.Plan(name, EntityNames.Of(work.Subject), Vars.read_lok(text), DateTimeOffset.FromUnixTimeSeconds(end));
    }

    private static string WishFor(WorkKind kind, int subject) => kind switch
    {
        WorkKind.Construction => Vars.prefBuildNotif,
        WorkKind.Upgrade => Vars.prefUpgradeNotif,
        WorkKind.Research => Vars.prefResearchNotif,
        _ => EntityKinds.Of(subject) == ItemTypeE.UNIT ? Vars.prefUnitNotif : Vars.prefProduceNotif,
    };

    private static void Celebrate(FinishedWork work)
    {
        if (work.Kind == WorkKind.Construction)
            AudioContorller.PlayPrasentSound();
        if (work.Building.Work is null)
            UIController.SpendWish(WishFor(work.Kind, work.Subject));
    }
}
