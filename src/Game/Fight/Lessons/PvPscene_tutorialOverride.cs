using System.Collections;
using Velmor.Analytics;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>
/// Directs the first fights of a new player: deals the cards, brings the enemies, points and explains. A scenario is a
/// routine that strings its calls together, and has a file of its own.
/// </summary>
public sealed partial class PvPscene_tutorialOverride : Component
{
    /// <summary>Numbers of the fights that have a scenario.</summary>
    private const int First = 1, Unscripted = 2, Pirates = 3;

    /// <summary>Seconds for which the fallen still count: until their picture is gone.</summary>
    private const float BodyStays = 2;

    private static Func<PvPscene_tutorialOverride, IEnumerator>? s_rehearsed;

    private Func<PvPscene_tutorialOverride, IEnumerator>? _scenario;
    private Battle _battle = null!;
    private PvpEnvironmentControll _screen = null!;
    private FightDisplay _display = null!;
    private int _events;

    static PvPscene_tutorialOverride() => GameLoop.OnReset(() => (instance, s_rehearsed) = (null, null));

    /// <summary>The director of this fight; null when nobody directs it.</summary>
    public static PvPscene_tutorialOverride? instance { get => field.IfExists(); private set; }

    /// <summary>Grows with each text and each step of the lesson.</summary>
    internal int Progress => _texts + _events;

    /// <summary>Plays any scenario in the meadow of the first fight. Nothing is won or counted there.</summary>
    /// <param name="fight">The number of the fight that the scenario was written for.</param>
    public static void Rehearse(int fight, Func<PvPscene_tutorialOverride, IEnumerator> scenario)
    {
        const int Meadow = 7;
        PhSelectFight.PrepareCustomFight(opponent: null, units: [], levels: [], Meadow, spell: -1);
        (FightLaunch.Current.IsLed, Vars.tutorialFight, s_rehearsed) = (true, fight, scenario);
    }

    /// <summary>Before the fight starts, which has to know whether somebody teaches in it.</summary>
    protected override void OnCreated()
    {
        var launch = FightLaunch.Current;
        (_scenario, s_rehearsed) = (s_rehearsed, null);
        if (_scenario is null && Vars.tutorialMode && launch.IsLocal)
        {
            Vars.tutorialFight = launch.FightId switch
            {
                FightIds.FirstGuidedFight => First,
                FightIds.Pirates => Pirates,
                _ => Unscripted,
            };
            _scenario = Vars.tutorialFight switch
            {
                First => static director => director.Scenario0C(),
                Pirates => static director => director.Scenario3C(),
                _ => null,
            };
            // Until the player's data is loaded again: who fights alone needs no lessons.
            Vars.tutorialMode = _scenario is not null;
        }
        launch.IsLed = _scenario is not null;
        if (!launch.IsLed)
            return;
        instance = this;
        // The scenario deals cards and spells of its own; the player's are not used up.
        (launch.Cards, launch.Spell) = ([], -1);
    }

    protected override void OnStarted()
    {
        if (_scenario is null || Ph_SinglePlayerMatchController.instance?.Battle is not { } battle)
            return;
        (_battle, _screen, _display) = (battle, PvpEnvironmentControll.instance!, SceneManager.FindComponent<FightDisplay>()!);
        _fingers = new(_battle, _screen, _display);
        _battle.LessonSparesGates = true;
        _battle.Happened += Hear;
        ClearHand();
        ShowPlaces();
        DisableCameraDrag();
        Run(_scenario(this));
    }

    protected override void OnDestroyed()
    {
        if (instance == this)
            instance = null;
    }

    /// <summary>Tells how far new players come.</summary>
    private void SendEvent(string name) => AppsFlyerCustomEvents.instance.TutorialEvent(++_events, name);

    private void Hear(in FightEvent happened)
    {
        switch (happened.Kind)
        {
            case FightEventKind.UnitSpawned when !_battle.Definitions.Unit(happened.Id, 0).IsKamikaze:
                if (happened.Side == 0)
                    (_hasSpawned, _lastPlayed) = (true, happened.Id);
                break;
            case FightEventKind.HandChanged when happened.Side == 0:
                Run(RepleshiCardC(happened.Id, _lastPlayed));
                break;
            case FightEventKind.UnitDied:
                int side = happened.Side;
                _bodies[side]++;
                InvokeLater("Bury", () =>
                {
                    _bodies[side]--;
                    _fallen[side]++;
                }, BodyStays);
                break;
            case FightEventKind.Ended:
                End();
                break;
        }
    }

    /// <summary>However far the lesson was: who has won or lost needs no more of it.</summary>
    private void End()
    {
        StopRoutines();
        _fingers.Hide();
        if (_general.Exists())
            _general.Destroy();
        if (Time.Scale == 0)
            Unpause();
    }
}
