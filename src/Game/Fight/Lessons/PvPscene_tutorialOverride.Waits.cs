using System.Collections;
using Velmor.Engine.Scenes;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>
/// What a scenario waits for. None of it can fail to come: whoever is beaten, too strong or gone ends the wait, too.
/// </summary>
public sealed partial class PvPscene_tutorialOverride
{
    /// <summary>By side: those who fell since a wait began, and those whose fall still shows.</summary>
    private readonly int[] _fallen = new int[2], _bodies = new int[2];

    private static Wait WaitForSecondsC(float seconds) => Wait.RealSeconds(seconds);

    /// <summary>The player has read about the fight.</summary>
    private static Wait WaitForLoadingClosed() => Wait.Until(() => PreFightLoadingPanel.TappedToContinue);

    /// <summary>The player may play until a unit comes.</summary>
    private IEnumerator WaitForSpawnUnit(bool disableSpawn = true)
    {
        // While the fight stands still, no energy would come either.
        var cards = Enumerable.Range(0, Hand.cardHolder.Count).Select(slot => _battle.CardOf(0, slot)?.Energy).OfType<int>().ToArray();
        if (cards.Length > 0)
            SetStartEnergy(Math.Max(_battle.Side(0).Energy, cards.Min()));
        _hasSpawned = false;
        EnableUnitSpawn();
        yield return Wait.Until(() => _hasSpawned);
        _battle.CanPlayCards = !disableSpawn;
        _fingers.Hide();
    }

    private Wait WaitForEnemiesKilledC(int count) => WaitForFallen(1, count);

    /// <summary>While the player has cards left, a lost field is no end: only the enemies decide.</summary>
    private Wait WaitForEnemiesBeatenC(int count)
    {
        _fallen[1] = 0;
        return Wait.Until(() => _fallen[1] >= count || IsGone(1) || (IsGone(0) || AllKnock) && !HasCards);
    }

    private Wait WaitForAllyDeathC(int count) => WaitForFallen(0, count);

    /// <summary>
    /// Nobody can fall any more once one side has nobody left, or when all of the player's troops have slipped past the enemies.
    /// </summary>
    private Wait WaitForFallen(int side, int count)
    {
        _fallen[side] = 0;
        return Wait.Until(() => _fallen[side] >= count || IsGone(0) || IsGone(1) || AllKnock);
    }

    /// <summary>The player's troops stand at the enemy's gate, every single one.</summary>
    private bool AllKnock
    {
        get
        {
            FightUnit[] own = [.. _battle.Units.ToArray().Where(static unit => unit is { Side: 0, IsAlive: true })];
            return own.Length > 0 && own.All(static unit => unit is { TargetsGate: true, IsAttacking: true });
        }
    }

    private bool HasCards => Enumerable.Range(0, Hand.cardHolder.Count).Any(slot => _battle.CardOf(0, slot) is not null);

    private bool IsGone(int side) => _battle.Side(side).UnitCount == 0 && _bodies[side] == 0;
}
