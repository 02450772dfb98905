using System.Collections;
using Velmor.Engine.Scenes;
using Zurazar;

namespace Velmor.Fight;

/// <summary>A second fight: which class beats which.</summary>
public sealed partial class PvPscene_tutorialOverride
{
    public IEnumerator Scenario2C()
    {
        HideEnergyObject();
        DisableUnitSpawn();
        SetStartEnergy(0);
        yield return WaitForLoadingClosed();
        yield return WaitForSecondsC(1);

        // Shooters beat a bruiser.
        SpawnEnemyUnit(CardTypeE.ShieldedVehicleSaltGun, new(2, 0));
        yield return Wait.Seconds(2);
        yield return GeneralTalkC("txt_tutorial_text2_1_1", hideGen: true);
        Unpause();
        ShowEnergyObject();
        GiveUnitToPlayer(CardTypeE.CookieSquadBody, 0, energy: 9, firstShow: true);
        ShowCards();
        yield return Wait.Seconds(1);
        yield return GeneralTalkC("txt_tutorial_text2_1_2");
        ShowBigIcon();
        yield return GeneralTalkC("txt_tutorial_text2_1_2a", hideGen: true);
        ShowUnitType();
        Unpause();
        yield return WaitForSpawnUnit();
        yield return Wait.Seconds(2);
        yield return GeneralTalkC("txt_tutorial_text2_1_3", hideGen: true);
        Unpause();
        GiveUnitToPlayer(CardTypeE.CookieSquadBody, 0);
        GiveUnitToPlayer(CardTypeE.CookieSquadBody, 1);
        EnableUnitSpawn();
        yield return WaitForEnemiesBeatenC(1);
        yield return GeneralTalkC("txt_tutorial_text2_1_4", hideGen: true);

        // A bruiser beats a crowd.
        yield return SetupStageC(CardTypeE.ShieldedVehicleSaltGun, first: true);
        SpawnEnemyUnit(CardTypeE.CookieSquadBody, new(7, 2), level: 1);
        SpawnEnemyUnit(CardTypeE.CookieSquadBody, new(8, -3.5f), level: 1);
        yield return Wait.Seconds(1.8);
        ShowBigIcon();
        yield return GeneralTalkC("txt_tutorial_text2_1_5", hideGen: true);
        ShowUnitType();
        Unpause();
        yield return WaitForSpawnUnit();
        StartEnergyFilling();
        yield return Wait.Seconds(1);
        yield return GeneralTalkC("txt_tutorial_text2_1_6", hideGen: true);
        Unpause();
        GiveUnitToPlayer(CardTypeE.ShieldedVehicleSaltGun, 0);
        EnableUnitSpawn();
        yield return WaitForEnemiesBeatenC(6);
        yield return GeneralTalkC("txt_tutorial_text2_1_7", hideGen: true);

        // A tank goes first.
        yield return SetupStageC(CardTypeE.Flamethrower, first: true);
        SpawnEnemyUnit(CardTypeE.OrangeTankette, new(6, 3));
        SpawnEnemyUnit(CardTypeE.CookieSquadBody, new(7.5f, -1), level: 1);
        SpawnEnemyUnit(CardTypeE.OrangeTankette, new(9, -5));
        yield return Wait.Seconds(2);
        yield return GeneralTalkC("txt_tutorial_text2_1_8");
        ShowBigIcon();
        yield return GeneralTalkC("txt_tutorial_text2_1_9");
        yield return GeneralTalkC("txt_tutorial_text2_1_10", hideGen: true);
        ShowUnitType();
        Unpause();
        yield return WaitForSpawnUnit();
        StartEnergyFilling();
        yield return Wait.Seconds(2);
        yield return GeneralTalkC("txt_tutorial_text2_1_11", hideGen: true);
        GiveUnitToPlayer(CardTypeE.OrangeTankette, 1);
        GiveUnitToPlayer(CardTypeE.CookieSquadBody, 2);
        Unpause();
        EnableUnitSpawn();
        yield return WaitForEnemiesBeatenC(5);
        yield return GeneralTalkC("txt_tutorial_text2_1_12");
        yield return GeneralTalkC("txt_tutorial_text2_1_13", hideGen: true);
        WinFight();
    }
}
