/*
 * Marks both gates of a fight with a line when the component starts, and adds a button that has
 * the match kill all units; LaneTrials attaches it to a lane fight.
 */
using System.Numerics;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.LaneFight;

namespace Velmor.Developer;

/// <summary>Lines to both gates, and a button after which nobody stands between them.</summary>
internal sealed class FieldTools : Component
{
    protected override void OnStarted()
    {
        // Without a display there are no gates to point at, so the button is left out, too.
        if (SceneManager.FindComponent<FightDisplay>() is not { } display)
            return;
        Draw(display.GateMiddle(0), 0xFF3030);
        Draw(display.GateMiddle(1), 0x3060FF);
        // The host is looked up at each press, not now; where none is found, the press does
        // nothing.
        UiRoot.OfOrder(0).Add(new Button("Everybody falls", ButtonKind.Quiet)
        {
            Name = "Everybody falls",
            AlignX = Align.Start,
            AlignY = Align.Center,
            Margin = 20,
            Clicked = static () => SceneManager.FindComponent<LaneHost>()?.Match.KillAllUnits(),
        });
    }

    private void Draw(Vector3 gate, int colour) =>
        Node.AddChild(new Node("Line") { Components = { new LineView { Points = [new(0, 0.2f, 0), gate], Colour = colour } } });
}
