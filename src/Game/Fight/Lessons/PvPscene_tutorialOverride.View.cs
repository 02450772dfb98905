using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Where the player looks: the view, and a hand that shows what to do.</summary>
public sealed partial class PvPscene_tutorialOverride
{
    /// <summary>Real seconds that the player gets to find out alone.</summary>
    private const float Patience = 5;

    private FightFingers _fingers = null!;

    private static PvPCameraDragControll View => PvPCameraDragControll.instance!;

    /// <summary>Goes near to the enemy's gate.</summary>
    private IEnumerator PanCameraRighC(float time)
    {
        View.CloseUp(_display.GateMiddle(1).X);
        yield return WaitForSecondsC(time);
    }

    /// <summary>Back to the whole field.</summary>
    private static IEnumerator PanCameraLeftC(float time)
    {
        View.CloseUp(null);
        yield return WaitForSecondsC(time);
    }

    private static void DisableCameraDrag() => View.allowDragging = false;

    private static void EnableCameraDrag() => View.allowDragging = true;

    /// <summary>Helps whoever hesitates.</summary>
    private IEnumerator ShowSpawnFingerDelayed()
    {
        _hasSpawned = false;
        yield return WaitForSecondsC(Patience);
        if (!_hasSpawned)
            _fingers.DragCard(0);
    }

    /// <summary>Drags the spell onto an enemy until the player has cast it.</summary>
    private IEnumerator ShowFingerSpell(CardTypeE targetUnitId)
    {
        phUnitVisual[] enemies = [.. _display.Units.Values.Where(static unit => unit.playerId == 1)];
        var target = enemies.LastOrDefault(unit => unit.unitId == (int)targetUnitId);
        if (target is null)
            Log.Warning($"Missing unit id: {(int)targetUnitId}");
        target ??= enemies.LastOrDefault();
        if (target is null)
            yield break;
        _fingers.DragSpell(target);
        yield return Wait.Until(() => phSpellCardMover.instance!.spellTimer > 0);
        _fingers.Hide();
    }
}
