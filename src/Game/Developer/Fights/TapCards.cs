/*
 * Lets cards be played with two taps and draws marks for units and their orders. OnFrame finds the
 * display and the drop guide, then replaces each card's dragging with a click that leads to
 * Choose. While a card is chosen, Take moves the guide with the pointer and plays the card on the
 * next press. Separately, MarkTargets rings whatever the selected own unit could reach, and
 * ShowOrder briefly draws the way and goal of a given order.
 */
using System.Numerics;
using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Rules.LaneFight.View;

namespace Velmor.Developer;

/// <summary>Cards are chosen by a tap and played by another one on the field. A chosen unit shows whom it could reach.</summary>
internal sealed class TapCards(ToldFight fight) : Component
{
    private const float Raised = -22;

    private const double PathStays = 0.5, GoalStays = 1;

    private readonly List<CircleView> _marks = [];
    private FightDisplay? _display;
    private DropGuide? _guide;
    /// <summary>
    /// The slot of the raised card, or -1 while none is chosen; Take ignores input below 0.
    /// </summary>
    private int _chosen = -1;

    private static Ph_SinglePlayerDeckHandler? Hand => PvpEnvironmentControll.instance?.Hand;

    protected override void OnShown() => WorldInput.Received += Take;

    protected override void OnHidden() => WorldInput.Received -= Take;

    protected override void OnStarted()
    {
        if (SceneManager.FindComponent<UnitOrders>() is { } orders)
            orders.Given += ShowOrder;
    }

    protected override void OnFrame()
    {
        _display ??= SceneManager.FindComponent<FightDisplay>();
        _guide ??= _display?.Node.FindChild("Drop guide")?.Get<DropGuide>();
        if (Hand is not { } hand || _guide is null)
            return;
        for (int slot = 0; slot < hand.cardHolder.Count; slot++)
        {
            // Cards are made anew whenever one was played.
            if (hand.CardOn(slot) is not { Drag: not null } card)
                continue;
            // Each click needs a copy of its own: the loop variable is shared, and all clicks
            // would see its last value. Setting Drag to null also marks the card as done, so the
            // check above skips it in later frames.
            int place = slot;
            (card.Drag, card.Clicked) = (null, () => Choose(place));
        }
        MarkTargets();
    }

    private void Choose(int slot)
    {
        // Lowers the card chosen before. With none chosen it resets the tapped card, which is
        // raised again below.
        if (Hand?.CardOn(_chosen < 0 ? slot : _chosen) is { } before)
            before.Offset = default;
        _guide!.End();
        _chosen = slot;
        if (slot < 0 || Hand?.CardOn(slot) is not { } card)
            return;
        card.Offset = new SKPoint(0, Raised);
        _guide.Begin(slot);
    }

    private void Take(InputEvent input)
    {
        if (_chosen < 0 || input.Kind is not (InputKind.PointerDown or InputKind.PointerMove))
            return;
        _guide!.Move(UiRoot.ToUnits(input.X, input.Y), isOnField: true);
        if (input.Kind != InputKind.PointerDown)
            return;
        // Choose(-1) overwrites the chosen slot, so it is kept first. The guide's Place is read
        // after End has run, and therefore has to outlast it.
        int slot = _chosen;
        Choose(-1);
        fight.Hand.Play(slot, _guide.Place);
    }

    private void MarkTargets()
    {
        var chosen = _display!.Units.Values.FirstOrDefault(static unit => unit is { IsSelected: true, IsOwn: true });
        Vector3[] targets = chosen is null ? [] : [.. TargetsOf(chosen)];
        // Marks are only added and then reused: after three targets, a frame with one target
        // switches the second and third off.
        while (_marks.Count < targets.Length)
        {
            var mark = new CircleView { Radius = 0.8f, Colour = 0xFF6A58 };
            _marks.Add(mark);
            Node.AddChild(new Node("Target") { Components = { mark } });
        }
        foreach (var (number, mark) in _marks.Index())
        {
            mark.Node.Active = number < targets.Length;
            if (mark.Node.Active)
                mark.Node.Position = targets[number] + new Vector3(0, 0.06f, 0);
        }
    }

    private IEnumerable<Vector3> TargetsOf(phUnitVisual chosen)
    {
        // Reach is measured between the units' positions in the fight, while the ring goes where
        // the unit's node stands in the scene. The gate is a point on the ground, so its distance
        // leaves out the height.
        float range = chosen.Unit.Stats.Attack.Range;
        foreach (var unit in _display!.Units.Values)
        {
            if (!unit.IsOwn && Vector3.Distance(unit.Unit.Position, chosen.Unit.Position) <= range)
                yield return unit.Node.Position;
        }
        var gate = fight.Arena.Gate(1 - fight.OwnSide).At;
        if (Vector2.Distance(gate, new(chosen.Unit.Position.X, chosen.Unit.Position.Z)) < range)
            yield return _display.Field.ToScene(gate);
    }

    /// <summary>The way to whoever is to be attacked, and where the order leads.</summary>
    private void ShowOrder(phUnitVisual unit, Vector3 goal, phUnitVisual? enemy, bool isAttack)
    {
        // An attack order without an enemy means the gate; its way ends there, whatever the goal
        // says, and no goal ring is drawn.
        bool isGate = isAttack && enemy is null;
        var gate = fight.Arena.Gate(1 - fight.OwnSide).At;
        if (isAttack)
        {
            var place = unit.Unit.Position;
            ShowFor(PathStays, "Path", new LineView
            {
                Points = [.. WayTo(new(place.X, place.Z), isGate ? gate : Fight.Scenery.FightField.ToArena(goal))],
                Width = 0.075f,
                Colour = 0xFF2020,
            });
        }
        if (!isGate)
            ShowFor(GoalStays, "Goal", new CircleView { Radius = 0.5f, Colour = isAttack ? 0xFF6A58 : 0xFFF3A0 }).Position = goal + new Vector3(0, 0.06f, 0);
    }

    /// <summary>
    /// Walks from corner to corner until it is within 0.1 of the reachable point nearest to the
    /// goal. After 20 corners it gives up and joins the end directly, so a line has at most 21
    /// points; a unit already there gets the end alone.
    /// </summary>
    private IEnumerable<Vector3> WayTo(Vector2 place, Vector2 goal)
    {
        const int MostCorners = 20;
        var end = fight.Arena.Ways.Nearest(goal);
        for (int corner = 0; corner < MostCorners && Vector2.Distance(place, end) > 0.1f; corner++)
        {
            yield return _display!.Field.ToScene(place) + new Vector3(0, 0.1f, 0);
            place = fight.Arena.Ways.NextPoint(place, end, lane: 0);
        }
        yield return _display!.Field.ToScene(end) + new Vector3(0, 0.1f, 0);
    }

    private Node ShowFor(double seconds, string name, Component mark)
    {
        var node = new Node(name) { Components = { mark } };
        Node.AddChild(node);
        // The node may be gone before its time is up, so its existence is asked first.
        InvokeLater(name, () =>
        {
            if (node.Exists())
                node.Destroy();
        }, seconds);
        return node;
    }
}
