/*
 * Runs a small state machine that moves on by at most one intent per Step. Begin picks the next
 * unit of a sequence, or for a deck sets a thinking time after which a hand slot is drawn. Save
 * then waits until CanPlaceChosen agrees, Hesitate adds a short delay, and Place puts the unit
 * down and leaves the intent at Nothing for the next round. The choice is held in chosen and
 * chosenSlot between steps.
 */
using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>
/// Plays one side. It thinks for a while, chooses a unit, saves the energy for it, hesitates and places it; beside that
/// it casts its spell whenever it can.
/// </summary>
public sealed class ComputerOpponent
{
    /// <summary>It never has more units than this on the field.</summary>
    public const int MostUnits = 8;

    /// <summary>The hand slots that it plays from: never the fourth.</summary>
    private const int PlayedSlots = 3;
    private const int NoSlot = -1;
    private const int Boss = 6118;
    private const float BossDistance = 5;

    private readonly Battle battle;
    private readonly int side;
    private readonly OpponentPlan plan;
    /// <summary>
    /// Own copies of the plan's units and limits, because CountAgainstLimit shortens the one and
    /// counts down the other.
    /// </summary>
    private readonly List<(int Kind, int Level)> sequence;
    private readonly Dictionary<int, int> limits;
    private readonly SpellCaster caster;
    private Intent intent;
    private double actAt;
    private int sequenceIndex;
    private (int Kind, int Level) chosen;
    private int chosenSlot;

    internal ComputerOpponent(Battle battle, int side, OpponentPlan plan)
    {
        this.battle = battle;
        this.side = side;
        this.plan = plan;
        sequence = [.. plan.Units];
        limits = new(plan.Limits);
        caster = new(battle, side, plan);
        if (plan.Units.Count == 0)
            battle.Setup.Report(plan.Type == AiType.Deck ? "MISSING CARDS HERE" : "Tried to initialize AI (sequence) with null or empty unit list");
        if (plan.Type == AiType.Deck)
            Cards = new([.. plan.Units.Select(unit => unit.Kind)], [.. plan.Units.Select(unit => unit.Level)]);
    }

    private enum Intent
    {
        Nothing,
        Think,
        Save,
        Hesitate,
    }

    internal DeckChoice? Cards { get; }

    private Deck? Deck => battle.Side(side).Deck;

    internal void Step()
    {
        if (plan.Type != AiType.Tutorial)
            caster.Step();
        switch (intent)
        {
            case Intent.Nothing:
                Begin();
                break;
            case Intent.Think when battle.IsDue(actAt):
                // A hand of fewer than three cards narrows the draw, so the slot exists.
                chosenSlot = battle.Random.Below(Math.Min(PlayedSlots, Deck!.Hand.Count));
                int kind = Deck.Hand[chosenSlot];
                chosen = (kind, Deck.Levels[kind]);
                intent = Intent.Save;
                break;
            case Intent.Save when CanPlaceChosen():
                actAt = battle.Now + (IsBoss ? 0 : battle.Random.Between(0.5f, 1.5f));
                intent = Intent.Hesitate;
                break;
            case Intent.Hesitate when battle.IsDue(actAt):
                intent = Intent.Nothing;
                Place();
                break;
        }
    }

    /// <summary>
    /// The boss ignores energy and the unit limit: it waits for BossMayCome, comes without
    /// hesitation and appears beside the gate instead of at a random point.
    /// </summary>
    private bool IsBoss => plan.Type == AiType.Tutorial && chosen.Kind == Boss;

    private void Begin()
    {
        if (plan.Type == AiType.Deck)
        {
            if (Deck is null)
                return;
            actAt = battle.Now + Reaction(battle, plan);
            intent = Intent.Think;
            return;
        }
        // A tutorial plays its sequence once and then stays idle; others start over. A sequence
        // emptied by its limits, or empty from the start, ends the play.
        if (sequenceIndex >= sequence.Count)
        {
            if (plan.Type == AiType.Tutorial || sequence.Count == 0)
                return;
            sequenceIndex = 0;
        }
        chosen = sequence[sequenceIndex];
        chosenSlot = NoSlot;
        if (plan.Type == AiType.CyclicSequence)
            CountAgainstLimit(chosen.Kind);
        sequenceIndex++;
        intent = Intent.Save;
    }

    /// <summary>The last unit that a limit allows is still played, but its kind leaves the sequence.</summary>
    private void CountAgainstLimit(int kind)
    {
        // Zero means that the kind has no limit. With a limit of 2 the first choice leaves 1; the
        // second leaves 0 and removes each entry of that kind. It counts when a unit is chosen,
        // not when it is placed.
        int left = limits.GetValueOrDefault(kind);
        if (left == 0)
            return;
        limits[kind] = --left;
        if (left < 1)
            sequence.RemoveAll(unit => unit.Kind == kind);
    }

    private bool CanPlaceChosen()
    {
        if (IsBoss)
            return battle.BossMayCome;
        var mine = battle.Side(side);
        return mine.Energy >= battle.StatsOf(chosen.Kind, chosen.Level).Energy && mine.UnitCount < MostUnits;
    }

    private void Place()
    {
        // A card goes through the hand by its slot; a unit of a sequence has none and is spawned
        // directly.
        if (chosenSlot != NoSlot)
            battle.PlaceCard(side, chosenSlot, RandomPoint());
        else
            battle.Spawn(side, chosen.Kind, chosen.Level, IsBoss ? battle.Arena.Gate(side).At - new Vector2(BossDistance, 0) : RandomPoint());
    }

    /// <summary>
    /// A point of the outer part of its area, which grows with the lines that its units have taken.
    /// </summary>
    private Vector2 RandomPoint()
    {
        var area = battle.Arena.OpponentArea;
        // No line or one line taken opens a quarter of the area, measured from MaxX, and four open
        // all of it. With x from 4 to 12, one line gives 10 to 12 and two give 8 to 12.
        float share = 0.25f * Math.Max(battle.Side(side).Zones.LastTaken, 1);
        float nearest = area.MaxX + (area.MinX - area.MaxX) * share;
        return new(battle.Random.Between(nearest, area.MaxX), battle.Random.Between(area.MinZ, area.MaxZ));
    }

    /// <summary>
    /// The plan gives milliseconds, the battle clock runs in seconds: 1500 to 3000 becomes 1.5 to
    /// 3.
    /// </summary>
    internal static float Reaction(Battle battle, OpponentPlan plan) =>
        battle.Random.Between(plan.MinReaction / 1000f, plan.MaxReaction / 1000f);
}
