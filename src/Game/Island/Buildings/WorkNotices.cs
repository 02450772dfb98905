using Velmor.Engine.Scenes;
using Velmor.Engine.Services;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>
/// Plans a notice for the end of each running work and for each piece of ordered goods, for those who asked for it: once,
/// or always. It waits outside the game, so it is told also when the player fights, has minimised the game or opens it
/// again the next day.
/// </summary>
public sealed class WorkNotices(BuildingsController island) : Component
{
    private const double Interval = 1;

    /// <summary>Slots whose work was running when the player's one wish was used up: that wish was for them, too.</summary>
    private readonly HashSet<int> _promised = [];

    private double _next;

    protected override void OnCreated() => island.WorkFinished += Celebrate;

    protected override void OnFrame()
    {
        if (Time.RealNow < _next || !BuildingsController.BuildingControlerLoadedVillage)
            return;
        _next = Time.RealNow + Interval;
        foreach (var slot in island.slots)
            Plan(slot.locationID, slot.Building?.Work);
    }

    /// <summary>What was sped up comes earlier, what was paid for needs no notice any more.</summary>
    private void Plan(int location, RunningWork? work)
    {
        string name = $"work on {location}";
        if (work is null)
            _promised.Remove(location);
        if (work is null || !UIController.IsWanted(WishFor(work.Kind, work.Subject)) && !_promised.Contains(location))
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
        IEnumerable<int> ends = work.Kind != WorkKind.Production || work.IsTroop ? [work.End] : work.Building.TimeStamps;
        LocalNotifications.Plan(name, EntityNames.Of(work.Subject), Vars.read_lok(text), ends.Select(GameTime.OnThisClock));
    }

    private static string WishFor(WorkKind kind, int subject) => kind switch
    {
        WorkKind.Construction => Vars.prefBuildNotif,
        WorkKind.Upgrade => Vars.prefUpgradeNotif,
        WorkKind.Research => Vars.prefResearchNotif,
        _ => IsUnit(subject) ? Vars.prefUnitNotif : Vars.prefProduceNotif,
    };

    private static bool IsUnit(int subject) => EntityKinds.Of(subject) == ItemTypeE.UNIT;

    private void Celebrate(FinishedWork work)
    {
        if (work.Kind == WorkKind.Construction)
            AudioContorller.PlayPrasentSound();
        string wish = WishFor(work.Kind, work.Subject);
        if ((work.Building.Work is null || wish == Vars.prefProduceNotif) && UIController.SpendWish(wish))
            _promised.UnionWith(island.slots.Where(slot => slot.Building?.Work is { } running && WishFor(running.Kind, running.Subject) == wish)
                .Select(static slot => slot.locationID));
    }
}
