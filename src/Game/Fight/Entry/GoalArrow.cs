using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;

namespace Velmor.Fight;

/// <summary>Points from the screen's edge to the next area that can be won, as long as no such area is in view.</summary>
internal sealed class GoalArrow(IReadOnlyList<AreaSign> areas, Widget layer) : Component
{
    /// <summary>What the home screen keeps along its edges: header, work on the left, faces on the right, buttons below.</summary>
    private const float Side = 108, Header = 70, Top = 0.42f, Bottom = 210;

    private readonly MapBubble _arrow = new("", 54) { Active = false, Pivot = new(0.5f, 0.41f), Name = "Next goal" };

    /// <summary>After the areas' own signs.</summary>
    public override int Order => 21;

    protected override void OnCreated()
    {
        layer.Add(_arrow);
        _arrow.Clicked = () =>
        {
            if (Next is { } goal)
                CameraMover.CM?.GoToDestination(goal.Node.WorldPosition);
        };
    }

    protected override void OnLateFrame()
    {
        var screen = UiRoot.ScreenSize;
        var free = new SKRect(Side, MathF.Min(screen.Height * Top, screen.Height - Bottom - 1), screen.Width - Side, screen.Height - Bottom);
        var seen = new SKRect(0, Header, screen.Width, screen.Height);
        bool isNeeded = Next is not null && !areas.Any(area => area.IsWaiting && seen.Contains(area.Place));
        if (isNeeded && !_arrow.Active)
            _arrow.PopIn();
        _arrow.Active = isNeeded;
        if (!isNeeded)
            return;
        var goal = Next!.Place;
        var at = new SKPoint(Math.Clamp(goal.X, free.Left, free.Right), Math.Clamp(goal.Y, free.Top, free.Bottom));
        _arrow.Icon = Next.Icon;
        _arrow.Pin = at;
        _arrow.Direction = MathF.Atan2(at.X - goal.X, goal.Y - at.Y) * 180 / MathF.PI;
    }

    /// <summary>Fights that wait come before keys to buy.</summary>
    private AreaSign? Next => areas.Where(static area => area.IsWaiting).MinBy(static area => area.Rank);
}
