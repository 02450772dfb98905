using System.Numerics;
using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Fight.Scenery;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>
/// Sends units of the player: drag from one to a place or an enemy, or tap it and then tap there.
/// </summary>
public sealed class UnitOrders(FightDisplay display, PvPCameraDragControll view) : Component
{
    /// <summary>How far from a figure's middle a finger may touch, in units of the interface.</summary>
    private const float Reach = 36;
    private const float TapSlop = 12;
    private const int Corners = 48;
    private const float MarkSeconds = 0.6f, MarkRadius = 0.9f;
    private const int MoveColour = 0xFFF3A0, AttackColour = 0xFF6A58, NowhereColour = 0xA8ACB4;

    private readonly LineView _line = new() { Width = 0.12f, Dash = 0.35f, Colour = 0xFFF3A0, Opacity = 0.9f };
    private readonly CircleView _goal = new() { Radius = 0.5f };
    private readonly Node _cross = CrossMark.Create(NowhereColour);
    private readonly Vector3[] _way = new Vector3[2];

    /// <summary>Closes where an order leads: a troop in a distant fight hears of it later than the player wants to know.</summary>
    private readonly CircleView _mark = new() { Fill = 0.4f };
    private float _markLeft;

    /// <summary>How far the unit will reach from where it is sent.</summary>
    private readonly LineView _reach = new() { Width = 0.09f, Dash = 0.3f, Colour = 0xFFF3A0, Opacity = 0.75f };
    private readonly Vector3[] _round = new Vector3[Corners + 1];
    private IFight? _fight;
    private phUnitVisual? _chosen;
    private SKPoint _pressedAt;
    private bool _isPressed;

    /// <summary>Who is sent where, against whom, and whether to fight; nobody to fight is the gate.</summary>
    public event Action<phUnitVisual, Vector3, phUnitVisual?, bool>? Given;

    /// <summary>The pointer draws an order, not the view.</summary>
    public bool IsGiving => _isPressed && _chosen is not null;

    public void Follow(IFight followed) => _fight = followed;

    protected override void OnCreated()
    {
        (_line.Points, _reach.Points) = (_way, _round);
        Node.AddChild(new Node("Order") { Active = false, Components = { _line } });
        Node.AddChild(new Node("Reach") { Active = false, Components = { _reach } });
        Node.AddChild(new Node("Goal") { Active = false, Components = { _goal } }).AddChild(_cross);
        Node.AddChild(new Node("Given") { Active = false, Components = { _mark } });
        WorldInput.Received += Take;
    }

    protected override void OnDestroyed() => WorldInput.Received -= Take;

    protected override void OnFrame()
    {
        if (_chosen is { isAlive: false })
            Choose(null);
        if (_chosen is not null)
            _way[0] = _chosen.Node.Position + new Vector3(0, 0.1f, 0);
        if (_mark.Node.Active)
            CloseMark();
    }

    private void CloseMark()
    {
        _markLeft -= Time.Delta;
        float share = MathF.Max(0, _markLeft / MarkSeconds);
        (_mark.Opacity, _mark.Radius) = (MathF.Min(1, 2 * share), MarkRadius * (0.3f + 0.7f * share));
        _mark.Node.Active = _markLeft > 0;
    }

    private void Take(InputEvent input)
    {
        // A lesson says itself what is to be done.
        if (_fight?.Phase != BattlePhase.Running)
            return;
        var point = UiRoot.ToUnits(input.X, input.Y);
        switch (input.Kind)
        {
            case InputKind.PointerDown:
                (_pressedAt, _isPressed) = (point, true);
                if (UnitAt(point, isOwn: true) is { } unit)
                {
                    Choose(unit);
                    GameAudio.Play("unit_select");
                }
                break;
            case InputKind.PointerMove when IsGiving && SKPoint.Distance(point, _pressedAt) > TapSlop:
                ShowWay(input, point);
                break;
            case InputKind.PointerUp when _isPressed:
                _isPressed = false;
                if (_chosen is not null && (SKPoint.Distance(point, _pressedAt) > TapSlop || UnitAt(point, isOwn: true) is null))
                    Give(input, point);
                break;
            case InputKind.FocusLost:
                _isPressed = false;
                if (_line.Node.Active)
                    GameAudio.Play("line_return");
                Choose(null);
                break;
        }
    }

    private void ShowWay(InputEvent input, SKPoint point)
    {
        if (!_line.Node.Active)
            GameAudio.Play("line_stretch");
        var (place, enemy, isAttack) = GoalAt(input, point);
        bool isNowhere = enemy is null && !isAttack && !IsGround(place);
        _way[1] = place;
        _line.Colour = _goal.Colour = isAttack ? AttackColour : isNowhere ? NowhereColour : MoveColour;
        _cross.Active = isNowhere;
        _goal.Node.Position = _way[1] + new Vector3(0, 0.06f, 0);
        _line.Node.Active = _goal.Node.Active = true;
        _reach.Node.Active = enemy is null && !isAttack && !isNowhere;
        for (int i = 0; i <= Corners; i++)
        {
            var (x, z) = MathF.SinCos(i * MathF.Tau / Corners);
            _round[i] = _goal.Node.Position + new Vector3(x, 0, z) * _chosen!.Unit.Stats.Attack.Range;
        }
    }

    private void Give(InputEvent input, SKPoint point)
    {
        int unit = _chosen!.spawnedId;
        var (place, enemy, isAttack) = GoalAt(input, point);
        if (enemy is null && !isAttack && !IsGround(place))
        {
            GameAudio.Play("line_return");
            Choose(null);
            return;
        }
        Given?.Invoke(_chosen, place, enemy, isAttack);
        if (isAttack)
            _fight!.Attack(unit, enemy?.spawnedId);
        else
            _fight!.Move(unit, FightField.ToArena(place));
        GameAudio.Play(isAttack ? "waypoint_locked" : "waypoint_select_2");
        (_markLeft, _mark.Colour) = (MarkSeconds, isAttack ? AttackColour : MoveColour);
        _mark.Node.Position = place + new Vector3(0, 0.06f, 0);
        _mark.Node.Active = true;
        Choose(null);
    }

    /// <summary>What lies under the pointer. Whoever cannot hit an enemy there goes to where he stands.</summary>
    private (Vector3 Place, phUnitVisual? Enemy, bool IsAttack) GoalAt(InputEvent input, SKPoint point)
    {
        if (UnitAt(point, isOwn: false) is { } enemy)
            return (enemy.Node.Position, enemy, _chosen!.Unit.Stats.CanStrike(enemy.Unit.Stats));
        var place = Ground(input);
        return (place, null, IsGate(place));
    }

    private bool IsGround(Vector3 place) => MathF.Abs(place.X) < FieldLand.HalfWidth && MathF.Abs(place.Z) < FieldLand.HalfDepth
        && _fight!.CanBeSent(_chosen!.Unit, FightField.ToArena(place));

    private void Choose(phUnitVisual? unit)
    {
        if (_chosen is not null)
            _chosen.IsSelected = false;
        _chosen = unit;
        if (unit is not null)
            unit.IsSelected = true;
        else
            _line.Node.Active = _goal.Node.Active = _reach.Node.Active = false;
    }

    private phUnitVisual? UnitAt(SKPoint point, bool isOwn) => display.Units.Values
        .Where(unit => unit.IsOwn == isOwn && unit.Unit.IsReady && (isOwn ? _fight!.TakesOrders(unit.Unit) : _fight!.IsSeen(unit.Unit)))
        .Select(unit => (Unit: unit, Distance: SKPoint.Distance(display.ToInterface(unit.Middle), point)))
        .Where(found => found.Distance < Reach)
        .OrderBy(found => found.Distance)
        .FirstOrDefault().Unit;

    private Vector3 Ground(InputEvent input) => view.Camera.ScreenToGround(new(input.X, input.Y), FightField.GroundHeight);

    private bool IsGate(Vector3 place) => Vector3.Distance(place, display.GateMiddle(1 - _fight!.OwnSide)) < 2.6f;
}
