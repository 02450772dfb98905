using System.Collections;
using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight.View;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>Leads through the first lane fight: three cards, a spell, and the gate.</summary>
public sealed class LaneLesson(ToldFight fight, LaneHost host, PvpEnvironmentControll screen) : Component
{
    private static readonly Vector2 s_goodPlace = new(-6, 0);
    private static readonly Vector2[] s_enemies = [new(13.15f, 2.27f), new(14, -1.5f), new(9, 5.5f), new(8.9f, 2.24f)];

    /// <summary>The first enemy has waited; now it sees the player.</summary>
    private const float SightOfFirst = 40;

    /// <summary>Seconds to read a line whose card lies on the field already.</summary>
    private const float ToRead = 3.5f;

    /// <summary>Seconds after which the lesson goes on without whoever has other plans than it.</summary>
    private const float Patience = 30;

    private readonly FightDisplay _display = SceneManager.FindComponent<FightDisplay>()!;
    private readonly int _cards = CardsIn(fight.Hand);
    private Ph_TutorialFingerPointer? _finger;
    private GeneralTutorial? _speech;
    private bool _hasHealed;

    /// <summary>Who was hit last.</summary>
    private int _hurt;

    protected override void OnStarted()
    {
        fight.Happened += Take;
        if (screen.Spell(1) is { } second)
            second.Active = false;
        UnifiedAnalyticsHelper.SendFirst(Vars.prefFirstTutorial, "First_TutorialFight_Scene_InGame", "First_TutorialFight_t");
        if (Vars.IsDevelopmentBuild)
            screen.Screen.Add(new Button("Skip", ButtonKind.Quiet)
            {
                Name = "Skip",
                AlignX = Align.End,
                AlignY = Align.Center,
                Margin = 16,
                Clicked = () => host.Match.Leave(1),
            });
        Run(Lead());
    }

    protected override void OnDestroyed() => Lower();

    private IEnumerator Lead()
    {
        yield return Wait.Until(() => fight.Phase == BattlePhase.Running);
        Tell(1);
        InvokeLater("Wake", () =>
        {
            foreach (var unit in host.Match.Sides[1].Units)
                unit.Sight = SightOfFirst;
        }, 2);
        yield return Card(1, text: 0, patience: float.PositiveInfinity);
        yield return Wait.Seconds(Vars.IncreaseEnergyTime);
        Tell(3);
        yield return Card(2, text: 1);
        yield return Wait.Seconds(3);
        host.Match.SendEnemy(1, s_enemies[1]);
        yield return Wait.Seconds(3);
        host.Match.SendEnemy(2, s_enemies[2]);

        Tell(5);
        yield return Soup();
        yield return Wait.Seconds(2);
        if (Played < 3)
            yield return Card(3, text: 5);
        host.Match.SendEnemy(3, s_enemies[3]);
        // In some variants of the game more of them come, which tells whether the lesson could be harder.
        for (int card = 3; Vars.gameVariant is not ("A" or "B") && card < host.Match.Sides[1].Deck.Count(static kind => kind != 0) && !IsOver; card++)
        {
            yield return Wait.Seconds(2);
            host.Match.SendEnemy(card, s_enemies[0]);
        }

        yield return Wait.Until(() => !_display.Units.Values.Any(unit => unit.playerId != fight.OwnSide && unit.isAlive) || IsOver);
        Tell(6);
        Say(4);
        Point(() => null, () => _display.ToInterface(_display.GateMiddle(1 - fight.OwnSide)), null, price: 0);
        yield return Wait.Seconds(4);
        Lower();
        yield return Wait.Until(() => IsOver);
        Rest();
        UnifiedAnalyticsHelper.SendFirst(Vars.prefFirstEndTutorial, "First_EndTutorial_STEP_InGame");
        Tell(7);
    }

    private static void Tell(int step) => UnifiedAnalyticsHelper.TrySendEvent($"First_Tutorial_Step_{step}_t");

    private bool IsOver => fight.Phase == BattlePhase.Over;

    private int Played => _cards - CardsIn(fight.Hand);

    /// <summary>Whoever was hit last and still stands.</summary>
    private phUnitVisual? Hurt => _display.Units.GetValueOrDefault(_hurt) is { isAlive: true } unit ? unit : null;

    private static int CardsIn(IHand hand) => Enumerable.Range(0, hand.Slots).Count(slot => hand.Card(slot) is not null);

    private void Take(in FightEvent happened)
    {
        if (happened.Side != fight.OwnSide)
            return;
        if (happened is { Kind: FightEventKind.UnitHit, Amount: > 0 })
            _hurt = happened.Unit;
        if (happened.Kind != FightEventKind.SpellCast)
            return;
        // Before the first card nobody is there who could eat, and it takes the energy for that card.
        if (Played == 0)
            Say(2);
        else
            _hasHealed |= happened.Id == (int)SpellTypeE.Heal;
    }

    /// <summary>Waits for one more card, whichever it is.</summary>
    /// <param name="count">How many have been played then.</param>
    private IEnumerator Card(int count, int text, float patience = Patience)
    {
        Say(text);
        if (Played >= count)
        {
            yield return Wait.Seconds(ToRead);
        }
        else
        {
            int next = Enumerable.Range(0, fight.Hand.Slots).First(slot => fight.Hand.Card(slot) is not null);
            var card = fight.Hand.Card(next)!;
            Point(() => screen.Hand.CardOn(next), () => _display.ToInterface(_display.Field.ToScene(s_goodPlace)), $"{card.Kind}", card.Energy);
            yield return Until(() => Played >= count, patience);
        }
        Rest();
    }

    /// <summary>
    /// Offers the soup to somebody who needs it; who would rather send one more card is right, too. From then on enemies die.
    /// </summary>
    private IEnumerator Soup()
    {
        yield return Until(() => _hasHealed || Hurt is not null, Patience);
        if (!_hasHealed && Hurt is not null)
        {
            Say(3);
            Point(() => screen.Spell(0), () => Hurt is { } unit ? _display.ToInterface(unit.Middle) : null, "6005", fight.Hand.Spells[0].EnergyPrice);
            int played = Played;
            yield return Until(() => _hasHealed || Played > played, Patience);
            Rest();
        }
        host.Match.CastedHeal = true;
    }

    private Wait Until(Func<bool> isDone, float patience)
    {
        double end = fight.Now + patience;
        return Wait.Until(() => isDone() || IsOver || fight.Now > end);
    }

    private void Say(int text)
    {
        _speech?.CloseGeneral();
        _speech = IsOver ? null : new(Vars.read_lok($"fight_tutorial_{text:00}"), stays: true);
    }

    /// <param name="price">The hand waits until there is the energy for what it shows.</param>
    private void Point(Func<Widget?> from, Func<SKPoint?> to, string? carried, int price)
    {
        Lower();
        if (!IsOver)
            _finger = Ph_TutorialFingerPointer.Show(() => from() is { } part ? Middle(part) : to(), to, carried,
                () => fight.Hand.Energy < price || Ph_SinglePlayerDeckHandler.playerDraggingCard || phSpellCardMover.isDraggingSpell);
    }

    /// <summary>The step is done.</summary>
    private void Rest()
    {
        _speech?.CloseGeneral();
        Lower();
    }

    private void Lower()
    {
        if (_finger.Exists())
            _finger.Destroy();
        _finger = null;
    }

    internal static SKPoint? Middle(Widget part) =>
        part.Exists() && part.ActiveInTree ? part.ToScreen(new(part.Size.Width / 2, part.Size.Height / 2)) : null;
}
