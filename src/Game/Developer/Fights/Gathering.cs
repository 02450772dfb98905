/*
 * While shown, sends all units of the told fight to the spot on the ground under each press.
 */
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.Rules.LaneFight.View;

namespace Velmor.Developer;

/// <summary>Shows the figures of both sides where somebody taps, until the host says better.</summary>
internal sealed class Gathering(ToldFight fight) : Component
{
    /// <summary>
    /// Paired with OnHidden: the event is static and would otherwise go on calling a hidden
    /// component.
    /// </summary>
    protected override void OnShown() => WorldInput.Received += Take;

    protected override void OnHidden() => WorldInput.Received -= Take;

    private void Take(InputEvent input)
    {
        // Only the press counts, not moving or letting go.
        if (input.Kind != InputKind.PointerDown || PvPCameraDragControll.instance is not { } view)
            return;
        // From the screen to the ground at its height, then into the arena's coordinates, which
        // MoveAllUnits takes.
        var place = Fight.Scenery.FightField.ToArena(view.Camera.ScreenToGround(new(input.X, input.Y), Fight.Scenery.FightField.GroundHeight));
        fight.MoveAllUnits(place);
        Log.Info($"{place}");
    }
}
