using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Startup;

namespace Velmor.Ui;

/// <summary>
/// This game is too old for the server, or its village was changed elsewhere. Both notices outlive all
/// scenes, so they are told wherever the player is.
/// </summary>
internal static class UpdateNotice
{
    public static UiRoot Create()
    {
        var warning = new DataModifiedWarning { WarningDesc = Curtain.Text() };
        var get = Curtain.Answer("start_getUpdate", OpenGoogleStore.GoGoogleStore);
        get.Active = Vars.iosstorelink.Length > 0;
        var notice = new Curtain("start_update", warning.WarningDesc, get) { Name = "Update" };
        warning.versionPanel = notice;
        var changed = new Curtain("txtDataChanged", Curtain.Text("txtDataChangedText"), Curtain.Answer("btnTryAgain", static () =>
        {
            DataModifiedWarning.EnableMe = false;
            LoginFlow.loggedIn = false;
            SceneManager.Load("LoginNew");
        }))
        { Name = "Data changed" };
        warning.WarningObj = changed;
        return new UiRoot(Modals.LayerOrder + 200) { Name = "Update", Components = { warning }, Children = { notice, changed } };
    }
}
