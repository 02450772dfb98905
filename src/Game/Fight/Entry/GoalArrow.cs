using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Points from the screen's edge to the next area that can be won, as long as no such area is in view.</summary>
internal sealed class GoalArrow(IReadOnlyList<AreaSign> areas, Widget layer) : Component
{
    private WayArrow? _arrow;

    /// <summary>After the areas' own signs.</summary>
    public override int Order => 21;

    protected override void OnCreated() => _arrow = new(layer, "Next goal", () =>
    {
        if (Next is { } goal)
            CameraMover.CM?.GoToDestination(goal.Node.WorldPosition);
    });

    protected override void OnLateFrame()
    {
        // One way at a time; and while a window shows, nobody goes anywhere.
        bool isBusy = Guide.Current is { IsGuiding: true } || UIController.uic is { panelIsOnScreen: true };
        if (isBusy || Next is not { } goal || areas.Any(static area => area.IsWaiting && area.IsInView))
            _arrow!.Hide();
        else
            _arrow!.Show(goal.Place, goal.Icon);
    }

    /// <summary>Fights that wait come before keys to buy.</summary>
    private AreaSign? Next => areas.Where(static area => area.IsWaiting).MinBy(static area => area.Rank);
}
