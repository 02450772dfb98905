using System.Globalization;
using System.Numerics;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;

namespace Velmor.Developer;

/// <summary>Cameras, pictures, and parts of a scene that come and go.</summary>
internal static class ViewTools
{
    private const string Group = "View";
    private const int PictureWidth = 4000;

    public static void Offer()
    {
        DeveloperScreen.Add(Group, "Large picture", static () => Screen.CaptureWorld(PictureWidth, static picture => Findings.Show("screenshotBIG", picture)));
        DeveloperScreen.Add(Group, "Arrow keys move the view", ArrowKeys.Toggle);
        DeveloperScreen.Add(Group, "Motions", static () => new Motions().Open());
        DeveloperScreen.Add(Group, "Shuffle the cameras", Shuffle);
        DeveloperScreen.Add(Group, "Watch a part", static () => DeveloperForm.AskText("Watch", static texts => Watch(texts[0]), ("Name", "Interface")));
        DeveloperScreen.Add(Group, "Which side of an edge", static () =>
            DeveloperForm.AskText("Edges", static texts => Probe(texts[0], texts[1], texts[2]), ("Name", "Slot_5001"), ("x", "0"), ("z", "0")));
    }

    /// <summary>Upright parts of the cross products of each edge with the way to a point: all of one sign where it lies within.</summary>
    internal static IEnumerable<float> Sides(IReadOnlyList<Vector3> outline, Vector3 point) => outline.Select((from, number) =>
        Vector3.Cross(Vector3.Normalize(outline[(number + 1) % outline.Count] - from), Vector3.Normalize(point - from)).Y);

    /// <summary>Whether a point lies to the right of the line through two others, seen from above.</summary>
    internal static bool IsRightOf(Vector3 first, Vector3 second, Vector3 point) =>
        point.X > first.X + (point.Z - first.Z) / (second.Z - first.Z) * (second.X - first.X);

    private static void Shuffle()
    {
        Camera[] cameras = [.. SceneManager.Roots.SelectMany(static root => root.GetAllInChildren<Camera>())];
        int[] orders = [.. Enumerable.Range(0, cameras.Length)];
        Random.Shared.Shuffle(orders);
        foreach (var (camera, order) in cameras.Zip(orders))
            camera.DrawOrder = order;
        Findings.Show("Cameras", $"|{string.Join('|', orders)}|");
    }

    private static void Watch(string name)
    {
        var part = SceneManager.Roots.Select(root => root.FindChild(name)).FirstOrDefault(static found => found is not null);
        part?.Add(new Watched());
        Notices.Show(part is null ? $"There is no {name}" : "The log tells when it comes and goes");
    }

    private static void Probe(string name, string x, string z)
    {
        if (SceneManager.Find(name)?.GetInChildren<ModelView>() is not { Mesh: { } mesh } model
            || !float.TryParse(x, CultureInfo.InvariantCulture, out float across) || !float.TryParse(z, CultureInfo.InvariantCulture, out float along))
        {
            Notices.Show($"{name} has no edges");
            return;
        }
        var point = new Vector3(across, 0, along);
        Vector3[] outline = [.. mesh.Vertices.Select(vertex => Vector3.Transform(vertex.Position, model.Node.WorldMatrix))];
        float[] sides = [.. Sides(outline, point).Where(float.IsFinite)];
        Findings.Show("Edges", string.Create(CultureInfo.InvariantCulture,
            $"right of the first: {IsRightOf(outline[0], outline[1], point)}\nsum: {sides.Sum()}\n{string.Join('\n', sides)}"));
    }

    /// <summary>Writes to the log when it comes and goes.</summary>
    private sealed class Watched : Component
    {
        protected override void OnShown() =>
            Log.Info($"TOGGLE_OBJECT {Node.Name} of parent: {Node.Parent?.Name ?? "no parent"} - shown\n{Environment.StackTrace}");

        protected override void OnHidden() => Log.Info($"TOGGLE_OBJECT {Node.Name} of parent: {Node.Parent?.Name ?? "no parent"} - hidden");
    }

    private sealed class ArrowKeys : Component
    {
        /// <summary>Of the view's plane, each second.</summary>
        private const float Speed = 30;

        private readonly HashSet<Key> _held = [];

        public static void Toggle()
        {
            var running = SceneManager.FindComponent<ArrowKeys>();
            if (running is not null)
                running.Destroy();
            else
                CameraMover.CM?.Node.Add(new ArrowKeys());
            Switchable.Tell(isOn: running is null);
        }

        protected override void OnShown() => WorldInput.Received += Take;

        protected override void OnHidden() => WorldInput.Received -= Take;

        protected override void OnFocus(bool focused) => _held.Clear();

        protected override void OnFrame()
        {
            int way = (_held.Contains(Key.Right) ? 1 : 0) - (_held.Contains(Key.Left) ? 1 : 0);
            if (way != 0 && CameraMover.CM is { } camera)
                camera.Goal += new Vector2(way * Speed * Time.Delta, 0);
        }

        private void Take(InputEvent input)
        {
            if (input.Kind == InputKind.KeyDown)
                _held.Add(input.Key);
            else if (input.Kind == InputKind.KeyUp)
                _held.Remove(input.Key);
        }
    }
}
