using System.Collections;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.World;

/// <summary>
/// General Green explains the sea, on every visit until somebody has heard him out, and then points at the easiest island
/// that the player's quest counts. The sea waits meanwhile.
/// </summary>
public sealed class WMPatrickInfo(UIController hub, Func<bool> hasLanded, Action<WorldMapEnemy> open) : Component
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

    /// <summary>The least level that an island needs for the quest about one; 0 without such a quest.</summary>
    private static int WantedLevel => PlayerQuests.All.Where(static quest => quest.IsRunning)
        .SelectMany(static quest => quest.Definition.stop_requirements.state?.items ?? [])
        .Where(static item => item.id is >= TokenIds.TokenBeatMonster1 and <= TokenIds.TokenBeatMonster5)
        .Select(static item => item.id - TokenIds.TokenBeatMonster1).DefaultIfEmpty().Max();

    private IEnumerator Point()
    {
        int wanted = WantedLevel;
        var easiest = SceneManager.Current?.Root.GetAllInChildren<WorldMapEnemy>().Where(static enemy => !enemy.IsShip)
            .MinBy(enemy => (enemy.Data.enemyLevel < wanted, enemy.Data.enemyLevel, enemy.Node.WorldPosition.Length()));
        if (easiest is null)
            yield break;
        var finger = Finger.On(new PlaceTarget(easiest.Node, 0.5f, () => open(easiest), static () => { }));
        yield return Wait.Until(static () => Modals.Top is ScoutInfo);
        finger.Destroy();
    }
}
