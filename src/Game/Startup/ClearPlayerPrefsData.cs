using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Startup;

/// <summary>Lets a developer start from nothing; hidden in released builds.</summary>
public sealed class ClearPlayerPrefsData : Component
{
    protected override void OnCreated()
    {
        if (!Vars.IsDevelopmentBuild)
            Node.Active = false;
    }

    public void ClearData()
    {
        StoredSettings.DeleteAll();
        SceneManager.Load("Start");
    }
}
