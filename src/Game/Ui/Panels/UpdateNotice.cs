using Velmor.Engine.Ui;
using Velmor.Startup;

namespace Velmor.Ui;

/// <summary>This game is too old for the server. The notice outlives all scenes, so it is told wherever the player is.</summary>
internal static class UpdateNotice
{
    public static UiRoot Create()
    {
        var warning = new DataModifiedWarning { WarningDesc = Curtain.Text() };
        var notice = new Curtain("start_update", warning.WarningDesc, Curtain.Answer("start_getUpdate", OpenGoogleStore.GoGoogleStore)) { Name = "Update" };
        warning.versionPanel = notice;
        return new UiRoot(Modals.LayerOrder + 200) { Name = "Update", Components = { warning }, Children = { notice } };
    }
}
