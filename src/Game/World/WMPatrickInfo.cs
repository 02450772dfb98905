using System.Collections;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.World;

/// <summary>General Green explains the sea, on every visit until somebody has heard him out.</summary>
public sealed class WMPatrickInfo(UIController hub, Func<bool> hasLanded) : Component
{
    private const string Key = "PatrickWM";

    static WMPatrickInfo() => GameLoop.OnReset(() => patrickActive = false);

    /// <summary>He speaks: the sea waits.</summary>
    public static bool patrickActive { get; private set; }

    protected override void OnStarted()
    {
        if (StoredSettings.GetInt(Key, 1) == 1)
            Run(Speak());
    }

    protected override void OnDestroyed() => patrickActive = false;

    private IEnumerator Speak()
    {
        yield return Wait.Until(hasLanded);
        patrickActive = true;
        hub.Narrator.Say(Speaker.Of(Character.GeneralGreen), Vars.read_lok("map_introduction"), isLarge: true, ClickAnywherePatrick);
    }

    private static void ClickAnywherePatrick()
    {
        StoredSettings.Set(Key, 0);
        patrickActive = false;
    }
}
