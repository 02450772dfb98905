using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Points from the screen's edge to the next area that can be won, as long as no such area is in view.</summary>
internal sealed class GoalArrow(IReadOnlyList<AreaSign> areas, Widget layer) : Component
{
    private const float Header = 70;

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
        var screen = UiRoot.ScreenSize;
        var seen = new SKRect(0, Header, screen.Width, screen.Height);
        // One way at a time; and while a window shows, nobody goes anywhere.
        bool isBusy = Guide.Current is { IsGuiding: true } || UIController.uic is { panelIsOnScreen: true };
        if (isBusy || Next is not { } goal || areas.Any(area => area.IsWaiting && seen.Contains(area.Place)))
            _arrow!.Hide();
        else
            _arrow!.Show(goal.Place, goal.Icon);
    }

    /// <summary>Fights that wait come before keys to buy.</summary>
    private AreaSign? Next => areas.Where(static area => area.IsWaiting).MinBy(static area => area.Rank);
}
