using System.Collections;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.World;

/// <summary>
/// General Green explains the sea, on every visit until somebody has heard him out, and then points at an easy island. The
/// sea waits meanwhile.
/// </summary>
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
        hub.Narrator.Say(Speaker.Of(Character.GeneralGreen), Vars.read_lok("map_introduction"), isLarge: true, () =>
        {
            StoredSettings.Set(Key, 0);
            Run(Point());
        });
    }

    private static IEnumerator Point()
    {
        var easiest = SceneManager.Current?.Root.GetAllInChildren<WorldMapEnemy>().Where(static enemy => !enemy.IsShip)
            .MinBy(static enemy => (enemy.Data.enemyLevel, enemy.Node.WorldPosition.Length()));
        if (easiest is null)
            yield break;
        var finger = Finger.On(new PlaceTarget(easiest.Node, 0.5f, static () => { }, static () => { }));
        yield return Wait.Until(static () => Modals.Top is ScoutInfo);
        finger.Destroy();
    }
}
