using System.Collections;
using Velmor.Engine.Scenes;
using Zurazar;

namespace Velmor.Fight;

/// <summary>The first fight: gates, cards, energy and a spell, then the player is on their own.</summary>
public sealed partial class PvPscene_tutorialOverride
{
    private const float EasyGate = 500;

    public IEnumerator Scenario0C()
    {
        HideEnergyObject();
        DisableUnitSpawn();
        SetStartEnergy(5);
        SpawnEnemyUnit(CardTypeE.OrangeCatapult, s_middle);
        SpawnEnemyUnit(CardTypeE.OrangeCatapult, s_rightAbove);
        SpawnEnemyUnit(CardTypeE.OrangeCatapult, s_rightBelow);
        var tank = SpawnEnemyUnit(CardTypeE.OrangeTankette, s_farLeft);
        SetAllEnemiesHp(30);
        FreezeEnemies(true);
        yield return WaitForLoadingClosed();
        yield return WaitForSecondsC(2);

        // The gates.
        SendEvent("entered_tutorial");
        yield return GeneralTalkC("txt_tutorial_text_0_Hello");
        _fingers.TapOnGate(1);
        yield return PanCameraRighC(1);
        yield return GeneralTalkC("txt_tutorial_text_0_Gate", hideGen: true);
        _fingers.Hide();
        yield return PanCameraLeftC(1);

        // The first card and its price.
        GiveUnitToPlayer(CardTypeE.CookieSquadBody, 0, firstShow: true);
        ShowCards();
        yield return WaitForSecondsC(0.6f);
        ShowBigIcon();
        yield return WaitForSecondsC(0.5f);
        ShowUnitType();
        // The nearest one still waits for somebody to meet.
        FreezeEnemies(false);
        tank.IsFrozen = true;
        ShowEnergyObject();
        _fingers.TapOn(_screen.Energy);
        yield return GeneralTalkC("txt_tutorial_text_0_Energy", hideGen: true);
        _fingers.DragCard(0);
        Unpause();
        yield return WaitForSpawnUnit();
        SendEvent("spawn_first_unit");
        tank.IsFrozen = false;
        StartEnergyFilling();
        yield return Wait.Seconds(8);

        // More of the same.
        yield return GeneralTalkC("txt_tutorial_text_0_SpawnCookiesAgain", hideGen: true);
        GiveUnitToPlayer(CardTypeE.CookieSquadBody, 0);
        _fingers.DragCard(0);
        Unpause();
        yield return WaitForSpawnUnit();
        SendEvent("spawn_second_unit");
        yield return WaitForEnemiesKilledC(1);
        yield return WaitForAllyDeathC(1);

        // One for crowds.
        SpawnEnemyUnit(CardTypeE.CookieSquadBody, s_right);
        yield return Wait.Seconds(2.5);
        yield return GeneralTalkC("txt_tutorial_text_0_SpawnMech", hideGen: true);
        GiveUnitToPlayer(CardTypeE.ShieldedVehicleSaltGun, 0, firstShow: true);
        ShowBigIcon();
        yield return WaitForSecondsC(0.5f);
        ShowUnitType();
        Run(ShowSpawnFingerDelayed());
        yield return WaitForSpawnUnit();
        SendEvent("spawn_third_unit");
        Unpause();
        yield return WaitForEnemiesKilledC(2);
        yield return WaitForAllyDeathC(1);

        // One that takes the blows.
        yield return GeneralTalkC("txt_tutorial_text_0_SpawnTank", hideGen: true);
        GiveUnitToPlayer(CardTypeE.Flamethrower, 0, firstShow: true);
        OpenMiddle();
        ShowBigIcon();
        Unpause();
        yield return WaitForSecondsC(1);
        ShowUnitType();
        Run(ShowSpawnFingerDelayed());
        yield return WaitForSpawnUnit();
        SendEvent("spawn_fourth_unit");
        yield return WaitForEnemiesKilledC(2);

        // A spell for those who come now.
        SpawnEnemyUnit(CardTypeE.OrangeTankette, s_gateAbove);
        SpawnEnemyUnit(CardTypeE.Flamethrower, s_gate);
        SpawnEnemyUnit(CardTypeE.CookieSquadBody, s_gateBelow);
        yield return Wait.Seconds(3.2);
        yield return GeneralTalkC("txt_tutorial_text_0_SpawnUseSpell");
        yield return GeneralTalkC("txt_tutorial_text_0_SpellExpendable", hideGen: true);
        GiveSpell((int)SpellTypeE.Burn);
        yield return null;
        yield return ShowFingerSpell(CardTypeE.Flamethrower);
        Unpause();
        SendEvent("give_spell");
        yield return Wait.Seconds(3);

        // Everything at once.
        yield return GeneralTalkC("txt_tutorial_text_0_UseTheRest", hideGen: true);
        Unpause();
        GiveUnitToPlayer(CardTypeE.CookieSquadBody, 0);
        GiveUnitToPlayer(CardTypeE.ShieldedVehicleSaltGun, 1);
        GiveUnitToPlayer(CardTypeE.Flamethrower, 2);
        GiveFullControl();
        yield return Wait.Seconds(10);
        SpawnEnemyUnit(CardTypeE.OrangeTankette, s_gateAbove);
        yield return Wait.Seconds(5);
        yield return GeneralTalkC("txt_tutorial_text_0_DestroyGate", hideGen: true);
        WeakenGate(EasyGate);
        Unpause();
        SendEvent("give_full_control");
    }
}
