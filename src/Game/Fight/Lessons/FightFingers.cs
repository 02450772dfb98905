using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>The one hand that points at things of a fight.</summary>
internal sealed class FightFingers(Battle battle, PvpEnvironmentControll screen, FightDisplay display)
{
    private static readonly Vector2 s_goodPlace = new(-5, 0);

    private Ph_TutorialFingerPointer? _finger;

    /// <summary>Drags the card of a slot onto the field, as often as it takes.</summary>
    public void DragCard(int slot) => Show(
        () => Middle(screen.Hand.CardOn(slot)),
        () => display.ToInterface(display.Field.ToScene(s_goodPlace)),
        battle.CardOf(0, slot) is { } card ? $"{card.Kind}" : null,
        () => Ph_SinglePlayerDeckHandler.playerDraggingCard);

    /// <summary>Drags the spell onto somebody, who may walk.</summary>
    public void DragSpell(phUnitVisual target) => Show(
        () => Middle(phSpellCardMover.instance),
        () => display.ToInterface(target.Middle),
        $"{phSpellCardMover.instance?.spellId}",
        () => phSpellCardMover.isDraggingSpell);

    public void TapOn(Widget? part) => Show(() => Middle(part));

    public void TapOnGate(int side) => Show(() => display.ToInterface(display.GateMiddle(side)));

    public void Hide()
    {
        if (_finger.Exists())
            _finger.Destroy();
        _finger = null;
    }

    private void Show(Func<SKPoint?> begin, Func<SKPoint?>? end = null, string? carried = null, Func<bool>? isBusy = null)
    {
        Hide();
        _finger = Ph_TutorialFingerPointer.Show(begin, end, carried, isBusy ?? (static () => false));
    }

    private static SKPoint? Middle(Widget? widget) =>
        widget.Exists() && widget.ActiveInTree ? widget.ToScreen(new(widget.Size.Width / 2, widget.Size.Height / 2)) : null;
}
