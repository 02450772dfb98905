using System.Numerics;
using Velmor.Engine;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;

namespace Velmor.Island;

/// <summary>The place that the island's camera looks at, or glides to. Whoever wants to show something moves it.</summary>
public sealed class CameraMover : Component
{
    private const float Speed = 6, Beginning = 41;

    private Vector2 _view, _goal;
    private Vector2 _keep;
    private Camera? _camera;

    static CameraMover() => GameLoop.OnReset(() => CM = null);

    public static CameraMover? CM { get => field.IfExists(); private set; }

    /// <summary>The goal on the <see cref="ViewPlane"/>; whatever is set stays on the island.</summary>
    public Vector2 Goal { get => _goal; set => _goal = Hold(value); }

    /// <summary>The share of the window, from its right edge, that a panel covers, or from the left if negative: places show in the rest.</summary>
    public float Covered { get; set; }

    /// <summary>Where the view is now.</summary>
    public Vector2 View => _view;

    /// <summary>Half the height of the view, on the plane. The wheel moves it in steps that the view follows smoothly.</summary>
    public float Zoom { get; private set; } = Beginning;
    public float ZoomGoal { get; private set; } = Beginning;

    /// <summary>False while a finger holds the island: the view then sticks to it.</summary>
    public bool canLerp { get; set; } = true;

    public ViewBounds Bounds { get; } = new();

    private static float Aspect => Screen.Size.X / MathF.Max(1, Screen.Size.Y);

    public void GoToDestination(Vector3 place) => Goal = ViewPlane.FromScene(place) + new Vector2(Zoom * Aspect * Covered, 0);

    /// <summary>
    /// Comes as near as at the beginning: for a place at the island's edge, which holds the view back the sooner the more of the
    /// island it shows.
    /// </summary>
    public void ComeTo(Vector3 place)
    {
        float share = Beginning / Zoom;
        if (share < 1)
            // Around this point, the goal ends at the place.
            ZoomTo(Beginning, (ViewPlane.FromScene(place) - Goal * share) / (1 - share), atOnce: false);
    }

    /// <summary>Whether a place can be seen well beside the panel that covers a part of the window: the view may stay then.</summary>
    public bool ShowsBeside(Vector3 place)
    {
        var at = (ViewPlane.FromScene(place) - Goal) / new Vector2(Zoom * Aspect, Zoom);
        return MathF.Abs(at.X + Covered) < (1 - MathF.Abs(Covered)) * 0.85f && at.Y is > -0.4f and < 0.65f;
    }

    /// <summary>Shows the building on a slot; false when nothing stands there.</summary>
    public bool GoToBuildingWithLocId(int location) => GoTo(BuildingsController.spawnedBuildings.FirstOrDefault(building => building.Location == location));

    /// <summary>Shows the first building of a kind; false when there is none.</summary>
    /// <param name="location">0 for any slot.</param>
    public bool GoToBuildingWithID(int id, int location = 0) =>
        GoTo(BuildingsController.spawnedBuildings.FirstOrDefault(building => building.Id == id && (location < 1 || building.Location == location)));

    /// <summary>Shows a free slot; false when something stands there.</summary>
    public bool GoToSlot(int location)
    {
        if (BuildingsController.bcc?.slots.FirstOrDefault(slot => slot.locationID == location && !slot.hasBuilding) is not { } slot)
            return false;
        GoToDestination(slot.Node.WorldPosition);
        return true;
    }

    /// <summary>Comes as near as it can, or goes as far away.</summary>
    public void ZoomCamera() => ZoomTo(ZoomGoal > ViewBounds.Nearest ? ViewBounds.Nearest : ViewBounds.Farthest, View, atOnce: false);

    /// <param name="zoom">Half the height of the view.</param>
    /// <param name="keep">A point of the plane that stays where it is on the screen.</param>
    /// <param name="atOnce">For fingers; the wheel's steps are smoothed.</param>
    public void ZoomTo(float zoom, Vector2 keep, bool atOnce)
    {
        zoom = Bounds.HoldZoom(zoom, Aspect);
        float share = zoom / Zoom;
        ZoomGoal = zoom;
        _keep = keep;
        if (atOnce)
            Apply(zoom, share);
    }

    protected override void OnCreated()
    {
        CM = this;
        _camera = Get<Camera>();
        Goal = _view = ViewPlane.FromScene(Node.Position);
        Show();
    }

    protected override void OnLateFrame()
    {
        // The window may have changed its shape.
        float zoom = Bounds.HoldZoom(ZoomGoal, Aspect), next = zoom + (Zoom - zoom) * MathF.Exp(-14 * Time.UnscaledDelta);
        if (MathF.Abs(next - zoom) < 0.02f)
            next = zoom;
        if (next != Zoom)
            Apply(next, next / Zoom);
        // Zoom, window or a panel may have moved the island's edge past it.
        _goal = Hold(_goal);
        _view = canLerp ? Vector2.Lerp(_view, Goal, 1 - MathF.Exp(-Speed * Time.UnscaledDelta)) : Goal;
        if (Vector2.DistanceSquared(_view, Goal) < 0.0004f)
            _view = Goal;
        Show();
    }

    private Vector2 Hold(Vector2 place) => Bounds.Hold(place, Zoom, Aspect, Covered);

    private bool GoTo(Building? building)
    {
        if (building is null)
        {
            Log.Info("There is no such building to go to");
            return false;
        }
        GoToDestination(building.Node.WorldPosition);
        return true;
    }

    private void Apply(float zoom, float share)
    {
        Zoom = zoom;
        // What lies under the pointer stays there.
        _view = Hold(_keep + (_view - _keep) * share);
        Goal = _keep + (Goal - _keep) * share;
    }

    private void Show()
    {
        Node.Position = ViewPlane.ToScene(_view);
        if (_camera is not null)
            _camera.Height = ViewPlane.ToCameraHeight(Zoom);
    }
}
