/*
 * Plays a lesson as one long routine: two units already placed for the player and a few dealt
 * cards meet two waves, then an open-ended stream of enemies. Each GeneralTalkC stops time and
 * leaves it stopped, so the script calls Unpause itself before anything is to move. Each wave is
 * spawned first and waited for afterwards, and the last step hands over to the spawner's loop.
 */
using System.Collections;
using System.Numerics;
using Velmor.Engine.Scenes;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Another fight against the pirates: hold the line, then strike back.</summary>
public sealed partial class PvPscene_tutorialOverride
{
    private static readonly Vector2[] s_line = [new(6, 2), new(6, 0), new(6, -2)];

    public IEnumerator Scenario3Cd()
    {
        HideEnergyObject();
        DisableUnitSpawn();
        yield return WaitForLoadingClosed();
        yield return WaitForSecondsC(1);
        ShowEnergyObject();
        GiveUnitToPlayer(CardTypeE.OrangeCatapult, 0, energy: 12, firstShow: true);
        ShowCards();
        yield return GeneralTalkC("txt_tutorial_text3_1");
        ShowBigIcon();
        yield return GeneralTalkC("txt_tutorial_text3_2", hideGen: true);
        ShowUnitType();
        Unpause();

        SpawnPlayerUnit(CardTypeE.OrangeCatapult, new(-4, 2), level: 4);
        SpawnPlayerUnit(CardTypeE.OrangeCatapult, new(-5, -2), level: 4);
        replenishPlayerCards = true;
        yield return Wait.Seconds(2);
        yield return GeneralTalkC("txt_tutorial_text3_3", hideGen: true);
        EnableUnitSpawn();
        Unpause();
        foreach (var place in s_line)
            SpawnEnemyUnit(CardTypeE.CookieSquadBody, place, level: 1);
        // Counts falls, nine for the three squads, each two seconds after the death. An empty
        // enemy side ends the wait as well, so it has to come after the spawning.
        yield return WaitForEnemiesBeatenC(9);

        yield return GeneralTalkC("txt_tutorial_text3_4", hideGen: true);
        Unpause();
        GiveUnitToPlayer(CardTypeE.CookieSquadBody, 1, energy: 6);
        GiveUnitToPlayer(CardTypeE.OrangeTankette, 2);
        StartEnergyFilling();
        foreach (var place in s_line)
            SpawnEnemyUnit(CardTypeE.ShieldedVehicleSaltGun, place);
        yield return WaitForEnemiesBeatenC(3);

        yield return GeneralTalkC("txt_tutorial_text3_5", hideGen: true);
        GiveUnitToPlayer(CardTypeE.Flamethrower, 3, energy: 8);
        yield return GeneralTalkC("txt_tutorial_text3_6", hideGen: true);
        Unpause();
        GiveFullControl();
        // EnemySpawnRandomCardC does not clear spawnEnemies, so this step lasts until End stops
        // the routines.
        yield return SpawningEnemiesC(EnemySpawnRandomCardC);
    }
}
