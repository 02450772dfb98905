using System.Collections;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.World;

/// <summary>General Green explains the sea, on every visit until somebody has heard him out. The sea waits meanwhile.</summary>
public sealed class WMPatrickInfo(UIController hub, Func<bool> hasLanded) : Component
{
    private const string Key = "PatrickWM";

    protected override void OnStarted()
    {
        if (StoredSettings.GetInt(Key, 1) == 1)
            Run(Speak());
    }

    private IEnumerator Speak()
    {
        yield return Wait.Until(hasLanded);
        hub.Narrator.Say(Speaker.Of(Character.GeneralGreen), Vars.read_lok("map_introduction"), isLarge: true, static () => StoredSettings.Set(Key, 0));
    }
}
