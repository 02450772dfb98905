/*
 * Teaches three cards in three stages, each with the same course: the general explains, the player
 * plays the card, an enemy appears and the script waits for the outcome. SetupStageC separates the
 * stages, clearing field and hand and dealing the next card. Talks leave time stopped, so Unpause
 * follows wherever the fight should go on, except before SetupStageC and WinFight, which call it
 * themselves.
 */
using System.Collections;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Another first fight: one card a stage.</summary>
public sealed partial class PvPscene_tutorialOverride
{
    public IEnumerator Scenario1C()
    {
        HideEnergyObject();
        DisableUnitSpawn();
        SetStartEnergy(0);
        yield return WaitForLoadingClosed();
        yield return WaitForSecondsC(1);

        // Cookies, and what they cost.
        yield return GeneralTalkC("txt_tutorial_text_1_1");
        GiveUnitToPlayer(CardTypeE.CookieSquadBody, 0, energy: 3, firstShow: true);
        ShowCards();
        yield return GeneralTalkC("txt_tutorial_text_1_2");
        yield return GeneralTalkC("txt_tutorial_text_1_3");
        // Pointing comes before the talk, which returns only after the tap; the finger is thus
        // there while the text is read.
        _fingers.TapOn(Hand.CardOn(0));
        yield return GeneralTalkC("txt_tutorial_text_1_4");
        ShowEnergyObject();
        _fingers.TapOn(_screen.Energy);
        yield return GeneralTalkC("txt_tutorial_text_1_5");
        _fingers.TapOn(Hand.CardOn(0));
        yield return GeneralTalkC("txt_tutorial_text_1_6", hideGen: true);
        _fingers.DragCard(0);
        Unpause();
        // Tops up the energy to the price of the cheapest card if needed, lets the player play,
        // then blocks the cards again and hides the finger.
        yield return WaitForSpawnUnit();
        yield return GeneralTalkC("txt_tutorial_text_1_7", hideGen: true);
        Unpause();
        yield return WaitForSecondsC(2);
        _fingers.TapOnGate(1);
        yield return GeneralTalkC("txt_tutorial_text_1_8", hideGen: true);
        // Talks do not touch the finger, so the one on the gate has to be hidden here.
        _fingers.Hide();
        Unpause();
        SpawnEnemyUnit(CardTypeE.OrangeTankette, s_ahead);
        yield return WaitForSecondsC(2);
        yield return GeneralTalkC("txt_tutorial_text_1_9", hideGen: true);
        Unpause();
        // The count starts at 0 here. An enemy that fell and was counted during the talk is not
        // missed, because an empty enemy side ends the wait too.
        yield return WaitForEnemiesKilledC(1);
        yield return GeneralTalkC("txt_tutorial_text_1_10");
        yield return GeneralTalkC("txt_tutorial_text_1_11", hideGen: true);

        // One against many.
        yield return SetupStageC(CardTypeE.ShieldedVehicleSaltGun);
        yield return GeneralTalkC("txt_tutorial_text_2_1");
        yield return GeneralTalkC("txt_tutorial_text_2_2", hideGen: true);
        Unpause();
        yield return WaitForSpawnUnit();
        SpawnEnemyUnit(CardTypeE.CookieSquadBody, s_ahead);
        // Counts falls, not calls of SpawnEnemyUnit: three for one squad, as Scenario3Cd waits for
        // nine after three.
        yield return WaitForEnemiesKilledC(3);
        yield return GeneralTalkC("txt_tutorial_text_2_3");
        yield return GeneralTalkC("txt_tutorial_text_2_4", hideGen: true);

        // One from afar.
        yield return SetupStageC(CardTypeE.OrangeTankette);
        yield return GeneralTalkC("txt_tutorial_text_3_1");
        yield return GeneralTalkC("txt_tutorial_text_3_2", hideGen: true);
        Unpause();
        yield return WaitForSpawnUnit();
        SpawnEnemyUnit(CardTypeE.ShieldedVehicleSaltGun, s_ahead);
        // Also ends when the player's side is gone or all its troops are attacking the gate, so
        // the closing talk follows a lost duel as well.
        yield return WaitForEnemiesKilledC(1);
        yield return GeneralTalkC("txt_tutorial_text_3_3");
        yield return GeneralTalkC("txt_tutorial_text_3_4", hideGen: true);
        WinFight();
    }
}
