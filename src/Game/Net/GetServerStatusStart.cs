using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Reports;

namespace Velmor.Net;

/// <summary>Reports the start of the game and knows the plain way on to sign-in.</summary>
public sealed class GetServerStatusStart : Component
{
    public void LoadIntroScene()
    {
        StoredSettings.Set(Vars.prefFirstIntro, 1);
        Log.Info("Load Intro Scene");
        ReportBug.SendLogManual("LOAD", "GetServerStatusStart.LoadIntroScene");
        _ = SceneManager.LoadAsync("LoginNew");
    }

    protected override void OnStarted() => ReportBug.SendLogManual("GAME", "");
}
