using System.Collections;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.World;

/// <summary>General Green explains the sea, on every visit until somebody has heard him out.</summary>
public sealed class WMPatrickInfo(Widget place, Func<bool> hasLanded) : Component
{
    private const string Key = "PatrickWM";

    private SpeechBubble? _speech;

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
        _speech = Speaker.Of(Character.GeneralGreen).Speech(Vars.read_lok("map_introduction"));
        _speech.Name = "Introduction";
        _speech.Next = ClickAnywherePatrick;
        place.Add(_speech);
        _speech.PopIn();
    }

    private void ClickAnywherePatrick()
    {
        StoredSettings.Set(Key, 0);
        patrickActive = false;
        _speech?.Destroy();
    }
}
