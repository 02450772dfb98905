using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Reports;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Fight;

/// <summary>
/// Guides through the first island fight whoever meets it later than a new player: an ordinary fight against the
/// computer, in which each step opens what the next one needs.
/// </summary>
public sealed class Ph_TutorialController : Component
{
    private const int UnitsToPlay = 3, Guards = 2;

    private readonly TutorialTaskPanel _tasks = new();
    private Battle _battle = null!;
    private FightFingers _fingers = null!;
    private FightDisplay _display = null!;
    private Ph_SinglePlayerDeckHandler _hand = null!;
    private GeneralTutorial? _general;
    private int _unitsPlayed, _guardsBeaten;
    private bool _hasCast, _isBossBeaten;

    /// <summary>From 0; -1 where nobody needs a guide.</summary>
    public int step { get; private set; } = -1;

    /// <summary>After the hand was refreshed.</summary>
    public override int Order => 20;

    /// <summary>Starts the first island fight as an ordinary one, also for a new player.</summary>
    public static void Begin()
    {
        Vars.tutorialMode = false;
        FightLaunch.Begin(FightTypeEnum.TutorialOne, FightIds.FirstGuidedFight);
        PhSelectFight.BeginFight();
    }

    protected override void OnStarted()
    {
        if (Ph_SinglePlayerMatchController.instance?.Battle is not { Setup.IsGuided: true } battle)
            return;
        _battle = battle;
        _display = SceneManager.FindComponent<FightDisplay>()!;
        _hand = PvpEnvironmentControll.instance!.Hand;
        _fingers = new(battle, PvpEnvironmentControll.instance, _display);
        UiRoot.OfOrder(GeneralSpeech.LayerOrder).Add(_tasks);
        battle.Happened += Hear;
        Run(Guide());
    }

    protected override void OnFrame()
    {
        for (int slot = 0; step >= 0 && slot < _hand.cardHolder.Count; slot++)
        {
            if (_hand.CardOn(slot) is { } card && card.Enabled != IsOpen(slot))
                card.Enabled = !card.Enabled;
        }
        if (step >= 0 && phSpellCardMover.instance is { } spell && spell.Enabled != step >= 3)
            spell.Enabled = !spell.Enabled;
    }

    private IEnumerator Guide()
    {
        // Clock and energy wait for the first word.
        NextStep();
        _battle.IsPaused = true;
        yield return Wait.Until(() => _battle.Phase == BattlePhase.Running);

        NextStep();
        _battle.IsPaused = false;
        _battle.BossMayCome = true;
        _general = new(Vars.read_lok("txtNewTutorial1"));
        yield return Wait.Until(() => _general.IsClosed || _hand.CardOn(0) is { card_enabled: true });
        _battle.CanPlayCards = true;
        // Whoever sets to work has heard enough.
        yield return Wait.Until(() => _general.IsClosed || Hands.AreBusy);
        _general.CloseGeneral();

        NextStep();
        while (_unitsPlayed < UnitsToPlay)
        {
            int played = _unitsPlayed, slot = played % 2;
            yield return Wait.Until(() => _unitsPlayed > played || _hand.CardOn(slot) is { card_enabled: true });
            if (played > 0)
                ReportBug.SendTutorialManual($"e{3 + played}");
            _fingers.DragCard(slot);
            yield return Wait.Until(() => _unitsPlayed > played);
            _fingers.Hide();
        }

        NextStep();
        ReportBug.SendTutorialManual("e6");
        while (!_hasCast && phSpellCardMover.instance is { spellId: > 0 })
        {
            var weakest = Weakest();
            if (weakest is not null)
                _fingers.DragSpell(weakest);
            yield return Wait.Until(() => _hasCast || Weakest() != weakest);
            _fingers.Hide();
        }
        ReportBug.SendTutorialManual("e7");

        NextStep();
        _battle.SparesWounded = false;
        yield return Wait.Until(() => _isBossBeaten);
        ReportBug.SendTutorialManual("e8");

        NextStep();
        _battle.EnemyGateMayFall = true;
        yield return Wait.Seconds(0.5);
        _general = new(Vars.read_lok("txtNewTutorial2"));
    }

    private void NextStep() => Log.Info($"STEP: {step} ------> {++step}");

    /// <summary>First one card, then all; none while only the spell is left to learn, unless there is nobody to cast it on.</summary>
    private bool IsOpen(int slot) => step switch
    {
        0 => false,
        1 => slot == 0,
        2 => slot == 0 || _unitsPlayed > 0,
        3 => Weakest() is null,
        _ => true,
    };

    private phUnitVisual? Weakest() => _display.Units.Values
        .Where(static unit => unit is { IsOwn: true, Unit: FightUnit { IsReady: true } })
        .MinBy(static unit => ((FightUnit)unit.Unit).Hp / unit.Unit.Stats.MaxHp);

    private void Hear(in FightEvent happened)
    {
        switch (happened.Kind)
        {
            case FightEventKind.HandChanged when happened.Side == 0:
                Tell(2, ++_unitsPlayed, UnitsToPlay);
                break;
            case FightEventKind.SpellCast when happened.Side == 0:
                if (!_hasCast)
                    Tell(3, 1, 1);
                _hasCast = true;
                break;
            case FightEventKind.UnitDied when happened is { Side: 1, Id: (int)CardTypeE.MeatballDevilVehicle }:
                _isBossBeaten = true;
                Tell(5, 1, 1);
                break;
            case FightEventKind.UnitDied when happened.Side == 1:
                Tell(4, ++_guardsBeaten, Guards);
                break;
            case FightEventKind.Ended:
                if (_battle.Result == FightResult.WON)
                    Tell(6, 1, 1);
                StopRoutines();
                _fingers.Hide();
                _general?.CloseGeneral();
                break;
        }
    }

    /// <param name="task">The number of its text.</param>
    private void Tell(int task, int done, int goal)
    {
        if (done <= goal)
            _tasks.newTaskValue(Vars.read_lok($"txtTutorialTaskString{task}"), done, goal);
    }
}
