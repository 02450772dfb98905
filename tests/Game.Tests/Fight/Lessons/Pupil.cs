using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Fight.Scenery;
using Velmor.Rules.Fight;

namespace Velmor.Game.Tests.Fight.Lessons;

/// <summary>Somebody who is taught, and does about twice a second what comes to mind.</summary>
public abstract class Pupil
{
    protected static Battle Battle => Ph_SinglePlayerMatchController.instance!.Battle!;

    protected static Ph_SinglePlayerDeckHandler Hand => PvpEnvironmentControll.instance!.Hand;

    public abstract void Act();

    protected static void Drop(Widget card, Vector2 place)
    {
        var field = SceneManager.FindComponent<FightDisplay>()!;
        UiTest.Drag(UiTest.Middle(card), field.ToInterface(new(place.X, FightField.GroundHeight, -place.Y)), steps: 2);
    }

    /// <summary>Reads, then does what the hand shows.</summary>
    /// <param name="reach">How far from the middle units come down.</param>
    public sealed class Sensible(float reach = 5) : Pupil
    {
        private int _acts;

        public override void Act()
        {
            if (UiTest.Shown.OfType<GeneralSpeech>().Any())
            {
                UiTest.ClickAt(new(600, 200));
                return;
            }
            if (phSpellCardMover.instance is { spellId: > 0, spellTimer: <= 0, ActiveInTree: true } spell
                && Battle.Units.ToArray().LastOrDefault(unit => unit.Side == 1) is { } enemy)
            {
                Drop(spell, enemy.Ground);
                return;
            }
            int slot = _acts++ % Deck.HandSize;
            if (Battle.CanPlayCards && Hand.CardOn(slot) is { card_enabled: true } card)
                Drop(card, new(-reach, _acts % 5 - 2));
        }
    }

    /// <summary>Taps and drags anywhere.</summary>
    public sealed class Wild : Pupil
    {
        private readonly FightRandom _random = new(11);

        public override void Act()
        {
            if (_random.Below(20) == 0)
                UiRoot.Resize(700 + _random.Below(1900), 500 + _random.Below(900));
            if (_random.Below(3) == 0)
                UiTest.Drag(Anywhere(), Anywhere(), steps: 2);
            else if (_random.Below(4) == 0 && phSpellCardMover.instance is { ActiveInTree: true } spell)
                UiTest.Drag(UiTest.Middle(spell), Anywhere(), steps: 2);
            else if (_random.Below(2) == 0 && Hand.CardOn(_random.Below(Deck.HandSize)) is { } card)
                UiTest.Drag(UiTest.Middle(card), Anywhere(), steps: 2);
            else
                UiTest.ClickAt(Anywhere());
        }

        private SKPoint Anywhere() => new(_random.Between(0, UiRoot.ScreenSize.Width), _random.Between(0, UiRoot.ScreenSize.Height));
    }

    /// <summary>Leaves for some minutes whenever there is something to do, and comes back.</summary>
    public sealed class Idle : Pupil
    {
        private const double Away = 120, Frame = 0.05;

        private readonly Sensible _later = new();
        private int _acts;

        public override void Act()
        {
            // Each time another step is met by an absent player.
            for (double away = _acts++ % 9 == 4 ? Away : 0; away > 0 && Battle.Result is null; away -= Frame)
                GameLoop.Step(Frame);
            _later.Act();
        }
    }
}
