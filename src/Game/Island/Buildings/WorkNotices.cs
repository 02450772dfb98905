using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Services;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>
/// Tells through the device that work has ended, to those who asked for it: once, or always. Sent when it really
/// ends, so no speed-up can make it late or leave one behind.
/// </summary>
public sealed class WorkNotices(BuildingsController island) : Component
{
    private const int Never = 0, Once = 1;

    protected override void OnCreated() => island.WorkFinished += Tell;

    private static void Tell(FinishedWork work)
    {
        if (work.Kind == WorkKind.Construction)
            AudioContorller.PlayPrasentSound();
        bool isUnit = EntityKinds.Of(work.Subject) == ItemTypeE.UNIT;
        var (wish, text) = work.Kind switch
        {
            WorkKind.Construction => (Vars.prefBuildNotif, "txtBuildingCompleted"),
            WorkKind.Upgrade => (Vars.prefUpgradeNotif, "txtUpgradeCompleted"),
            WorkKind.Research => (Vars.prefResearchNotif, "txtResearchCompleted"),
            _ => (isUnit ? Vars.prefUnitNotif : Vars.prefProduceNotif, "txtProductionCompleted"),
        };
        int often = StoredSettings.GetInt(wish);
        if (often == Never)
            return;
        LocalNotifications.Schedule(EntityNames.Of(work.Subject), Vars.read_lok(text), TimeSpan.Zero);
        if (often == Once)
            StoredSettings.Set(wish, Never);
    }
}
