/*
 * Runs a configurable fight with a panel of buttons to steer it. SetupTestScene builds the panel
 * and starts StartCustomFightC, which loads CustomUnitsData, resets field, hand, gates and energy,
 * launches the enemy spawner as a routine of its own, and then counts down the match time while it
 * hands out energy. A restart therefore has two routines to stop, the timer and the spawner. The
 * enemies come either at random or from EnemySpawnSequenceC, which uses up _amounts.
 */
using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Not a lesson but a test bench: any units against each other, as <see cref="CustomUnitsData"/> has it.</summary>
public sealed partial class PvPscene_tutorialOverride
{
    private CustomUnitsData _custom = new();
    private int[] _amounts = [];
    private Routine? _customFight;
    private int _sequenceIndex, _cyclesLeft;

    /// <summary>Seconds for a pan of the view.</summary>
    private const float Pan = 3;

    /// <summary>A played card makes room for another one, as in an ordinary fight.</summary>
    private bool _drawsCards;

    public IEnumerator SetupTestScene()
    {
        _battle.LessonSparesGates = false;
        UiRoot.OfOrder(GeneralSpeech.LayerOrder).Add(new TestFightPanel(
            (side, unit, level, place) => _battle.Spawn(side, unit, level, place),
            ("Start anew", StartCustomFight), ("Print units", PrintAfterfightData), ("Stop or go", TogglePlay),
            ("Weaken the last", () => SetLastEnemyHp(1)), ("Freeze the last", ToggleLastEnemy),
            ("Any enemies?", () => Notices.Show($"{!CheckIfEnemiesKilled()}")), ("Fade", () => Run(Fade())),
            ("Left", () => Run(PanCameraLeftC(Pan))), ("Right", () => Run(PanCameraRighC(Pan)))));
        _drawsCards = true;
        ShowCards();
        StartCustomFight();
        // The yield makes this an iterator, as a scenario has to be; the fight goes on in
        // _customFight.
        yield break;
    }

    /// <summary>Begins anew, with the file as it is now.</summary>
    private void StartCustomFight()
    {
        // A timer left running would add energy a second time and pause the new fight when its own
        // time is up.
        _customFight?.Stop();
        _customFight = Run(StartCustomFightC());
    }

    private IEnumerator StartCustomFightC()
    {
        _custom = CustomUnitsData.Load();
        KillUnitsOnScreen();
        // Comes after the loading, since the deck is filled from _custom.
        FillDecksC();
        _battle.SetGateHp(0, _custom.gateHpLeft);
        _battle.SetGateHp(1, _custom.gateHpRight);
        _screen.ShowGates();
        _battle.SetEnergy(0, _custom.startingEnergy);
        _battle.SetEnergy(1, _custom.startingEnergyEnemy);
        // Zip stops at the shorter list, so a unit without a level is left out.
        _enemies = [.. _custom.enemyUnitss.Zip(_custom.enemyUnitssLevel)];
        (_amounts, _cyclesLeft, _sequenceIndex, _lastEnemy, _hadFreeEnemy) = ([.. _custom.enemyAmount], _custom.cycles, 0, 0, true);
        EnableUnitSpawn();
        Unpause();
        // The spawner is a named routine apart from _customFight, so stopping that one does not
        // end it. Nothing yields since the fields were reset, so the old loop cannot run on the
        // new values.
        StopRoutine(nameof(SpawningEnemiesC));
        Run(nameof(SpawningEnemiesC), SpawningEnemiesC(_custom.isdeck ? EnemySpawnRandomCardC : EnemySpawnSequenceC));
        float timer = _custom.matchTime;
        var waited = new float[2];
        while (timer >= 0)
        {
            timer -= Time.Delta;
            GainEnergy(0, _custom.energyPlayer);
            GainEnergy(1, _custom.energyEnemy);
            yield return null;
        }
        Log.Info("TIME OVER");
        Pause();

        // Adds one point per interval, by a clock for each side, and at most one in a frame.
        void GainEnergy(int side, float interval)
        {
            waited[side] += Time.Delta;
            if (waited[side] < interval)
                return;
            // Time beyond the interval is dropped: with an interval of 1 and frames of 0.4, the
            // point comes in the third frame at 1.2, and the next count starts from 0, not 0.2.
            waited[side] = 0;
            _battle.SetEnergy(side, Math.Min(_battle.Side(side).Energy + 1, FightSide.MaxEnergy));
        }
    }

    private void FillDecksC()
    {
        var deck = Hand.myDeck!;
        deck.All.Clear();
        deck.All.AddRange(_custom.playerUnits);
        foreach (var (unit, level) in _custom.playerUnits.Zip(_custom.playerUnitLevels))
            deck.Levels[unit] = level;
        ClearHand();
        // DrawCard hands out the card that is next, so there has to be one before the first slot
        // is filled.
        Hand.CreateNextCard(PickNextCard());
        for (int slot = 0; slot < Hand.cardHolder.Count; slot++)
            DrawCard(slot);
    }

    private void DrawCard(int slot)
    {
        GiveUnitToPlayer((CardTypeE)Hand.myDeck!.Next, slot);
        // Only after the card has gone to its slot, because this replaces the next card.
        Hand.CreateNextCard(PickNextCard());
    }

    /// <summary>Any card that is neither in the hand nor the next one already.</summary>
    private int PickNextCard()
    {
        var deck = Hand.myDeck!;
        int[] free = [.. deck.All.Where(unit => !deck.Hand.Contains(unit) && unit != deck.Next)];
        // With a deck too small to leave any card free, the same one stays next.
        return free.Length > 0 ? free[_random.Below(free.Length)] : deck.Next;
    }

    /// <summary>Goes through the enemies in their order, as long as there are some of them.</summary>
    private IEnumerator EnemySpawnSequenceC()
    {
        if (_sequenceIndex == _enemies.Length)
            (_sequenceIndex, _cyclesLeft) = (0, _cyclesLeft - 1);
        // Amounts run down over all cycles and are not refilled. With amounts 2 and 1 and two
        // cycles, the calls bring the first, the second and the first enemy again; the fourth
        // finds nothing and ends.
        int next = Array.FindIndex(_amounts, _sequenceIndex, static amount => amount > 0);
        if (_cyclesLeft <= 0 || next < 0)
        {
            Log.Info("End of sequence");
            // Ends the loop in SpawningEnemiesC; the match time runs on.
            spawnEnemies = false;
            yield break;
        }
        _amounts[next]--;
        _sequenceIndex++;
        yield return BringWhenAffordable(_enemies[next]);
    }

    private static void TogglePlay() => Time.Scale = Time.Scale == 0 ? 1 : 0;

    private FightUnit? GetLastSpawnedEnemy()
    {
        // Each enemy replaces the one before, so the last in the order of Units remains, or null
        // when side 1 has none.
        FightUnit? last = null;
        foreach (var unit in _battle.Units)
            last = unit.Side == 1 ? unit : last;
        return last;
    }

    private void SetLastEnemyHp(float hp) => GetLastSpawnedEnemy()?.SetHp(hp);

    private void ToggleLastEnemy()
    {
        if (GetLastSpawnedEnemy() is { } enemy)
            enemy.IsFrozen = !enemy.IsFrozen;
    }

    private bool CheckIfEnemiesKilled() => GetLastSpawnedEnemy() is null;

    /// <summary>The screen goes dark for a second, and comes back in another.</summary>
    private static IEnumerator Fade()
    {
        var night = new Box(BoxLook.Dark) { AlignX = Align.Stretch, AlignY = Align.Stretch, Opacity = 0 };
        UiRoot.OfOrder(GeneralSpeech.LayerOrder).Add(night);
        night.FadeTo(1, 1);
        // Real time, so that the fade also works while the fight is stopped.
        yield return Wait.RealSeconds(1);
        night.FadeTo(0, 1, night.Destroy);
    }

    private void PrintAfterfightData()
    {
        foreach (var unit in _battle.Units)
            Log.Info($"id: {unit.Kind}, player: {unit.Side}, HP: {unit.Hp}");
    }
}
