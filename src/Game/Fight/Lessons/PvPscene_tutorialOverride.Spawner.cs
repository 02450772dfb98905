/*
 * Feeds enemies into the fight one at a time. SpawningEnemiesC runs the routine it is given again
 * and again until spawnEnemies is cleared; the routine picks an entry of _enemies and hands it to
 * BringWhenAffordable, which waits until side 1 has the price. The test bench swaps _enemies and
 * resets the other fields before it starts the same loop.
 */
using System.Collections;
using System.Numerics;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Takes the place of the computer opponent: one enemy after the other, as the enemy's energy allows.</summary>
public sealed partial class PvPscene_tutorialOverride
{
    private readonly FightRandom _random = new((ulong)Random.Shared.NextInt64());
    private (int Unit, int Level)[] _enemies = [((int)CardTypeE.CookieSquadBody, 2), ((int)CardTypeE.OrangeTankette, 0), ((int)CardTypeE.Flamethrower, 0)];
    private int _lastEnemy;
    private bool _hadFreeEnemy;

    private bool spawnEnemies { get; set; } = true;

    /// <param name="spawnOne">Brings one enemy, or ends the spawning.</param>
    private IEnumerator SpawningEnemiesC(Func<IEnumerator> spawnOne)
    {
        // A sequence that ran out has left this false.
        spawnEnemies = true;
        while (spawnEnemies)
        {
            Log.Info("Spawning new unit");
            yield return spawnOne();
        }
    }

    /// <summary>Anybody but the one who came last.</summary>
    private IEnumerator EnemySpawnRandomCardC()
    {
        int next = _random.Below(_enemies.Length - 1);
        // Stepping over the last index rules out a repeat: with three entries and the last at 1, a
        // draw of 0 stays 0 and a draw of 1 becomes 2.
        _lastEnemy = next < _lastEnemy ? next : next + 1;
        return BringWhenAffordable(_enemies[_lastEnemy]);
    }

    private IEnumerator BringWhenAffordable((int Unit, int Level) enemy)
    {
        int price = _battle.Definitions.Unit(enemy.Unit, enemy.Level).Energy;
        // The first enemy gets its price as energy and need not wait for it.
        if (!_hadFreeEnemy)
            _battle.SetEnergy(1, price);
        _hadFreeEnemy = true;
        yield return Wait.Until(() => _battle.Side(1).Energy >= price);
        yield return Wait.Seconds(1);
        SpawnEnemyUnit((CardTypeE)enemy.Unit, new Vector2(_random.Between(4, 8), _random.Between(-4, 2)), enemy.Level);
    }
}
