using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>Shows the island's work on the home screen, and tells there what is finished.</summary>
public sealed class WorkNews(UIController hub) : Component
{
    protected override void OnCreated()
    {
        hub.IsSceneReady = static () => BuildingsController.BuildingControlerLoadedVillage;
        hub.LockOf = static lockNumber => lockNumber switch
        {
            18 => ShowSite(WorkKind.Upgrade, "txtReminderMissing_18"),
            19 => RunningWork.Blocks(WorkKind.Research, "txtReminderMissing_19"),
            20 => ShowSite(WorkKind.Construction, "txtReminderMissing_20"),
            _ => null,
        };
        hub.Screen.Add(new WorkTabs());
    }

    protected override void OnStarted()
    {
        if (BuildingsController.bcc.Exists())
            BuildingsController.bcc.WorkFinished += Tell;
    }

    /// <summary>The notice speaks of "this" work of the builders, so the view goes to it.</summary>
    private static Refusal ShowSite(WorkKind kind, string textKey)
    {
        if (BuildingsController.spawnedBuildings.FirstOrDefault(building => building.Work?.Kind == kind) is { } site)
            CameraMover.CM?.GoToBuildingWithLocId(site.Location);
        return RunningWork.Blocks(kind, textKey);
    }

    private void Tell(FinishedWork work)
    {
        string? text = work.Kind switch
        {
            WorkKind.Construction => "txtBuildingCompleted",
            WorkKind.Upgrade => "txtUpgradeCompleted",
            WorkKind.Research => "txtResearchCompleted",
            WorkKind.Production when work.Building is { Id: BuildingIds.Barracks, Work: null } => "txtProductionCompleted",
            _ => null,
        };
        if (work.Kind == WorkKind.Construction && CameraClickOnObject.cameraClickOnObject?.Signs is { } signs)
            signs.ShowFinished(work.Building);
        // Finished pieces show their sign over the building; a line for each would be noise, one for a whole troop is news.
        if (text is null)
            return;
        // Troops may be fetched in the very window behind which their news waits.
        hub.InfofinishOn(Vars.read_lok(text), EntityNames.Of(work.Subject), work.Subject, () => CameraMover.CM?.GoToBuildingWithLocId(work.Building.Location),
            work.Kind == WorkKind.Production ? () => work.Building.QueueBalance > 0 : null);
    }
}
