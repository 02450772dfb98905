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

    private readonly List<CircleView> _marks = [];
    private FightDisplay? _display;
    private DropGuide? _guide;
    private int _chosen = -1;

    private static Ph_SinglePlayerDeckHandler? Hand => PvpEnvironmentControll.instance?.Hand;

    protected override void OnShown() => WorldInput.Received += Take;

    protected override void OnHidden() => WorldInput.Received -= Take;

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
            int place = slot;
            (card.Drag, card.Clicked) = (null, () => Choose(place));
        }
        MarkTargets();
    }

    private void Choose(int slot)
    {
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
        int slot = _chosen;
        Choose(-1);
        fight.Hand.Play(slot, _guide.Place);
    }

    private void MarkTargets()
    {
        var chosen = _display!.Units.Values.FirstOrDefault(static unit => unit is { IsSelected: true, IsOwn: true });
        phUnitVisual[] targets = chosen is null
            ? []
            : [.. _display.Units.Values.Where(unit =>
                !unit.IsOwn && (unit.Unit.Position - chosen.Unit.Position).Length() <= chosen.Unit.Stats.Attack.Range)];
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
                mark.Node.Position = targets[number].Node.Position + new System.Numerics.Vector3(0, 0.06f, 0);
        }
    }
}
