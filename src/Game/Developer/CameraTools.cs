/*
 * Adds camera and colouring tools to the View group of the developer screen. Those for buildings,
 * plots and zoom go through the current CameraMover, while PanZoom is a component on a node of its
 * own, toggled through Switchable. While shown, PanZoom turns off the camera's usual movers each
 * frame and steers from WorldInput itself; when hidden, it unsubscribes and turns them on again.
 */
using System.Numerics;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Island;

namespace Velmor.Developer;

/// <summary>Ways for the camera that no button of the game leads, and colours to find things by.</summary>
internal static class CameraTools
{
    private const string Group = "View";

    public static void Offer()
    {
        DeveloperScreen.Add(Group, "Go to a building", static () => DeveloperForm.Ask("Go",
            static values => Tell(CameraMover.CM?.GoToBuildingWithID(values[0], values[1])), ("Building", 1001), ("Slot", 0)));
        DeveloperScreen.Add(Group, "Go to a free plot",
            static () => DeveloperForm.Ask("Go", static values => Tell(CameraMover.CM?.GoToSlot(values[0])), ("Slot", 5007)));
        DeveloperScreen.Add(Group, "Near or far", static () => CameraMover.CM?.ZoomCamera());
        DeveloperScreen.Add(Group, "Drag and zoom any scene",
            static () => Switchable.Toggle<PanZoom>(static () => new Node("Free view") { Components = { new PanZoom() } }));
        DeveloperScreen.Add(Group, "Colour a part",
            static () => DeveloperForm.AskText("Colour", static texts => Colour(texts[0], texts[1]), ("Name", "Slot_5001"), ("Colour", "red")));
    }

    /// <summary>
    /// Null means that there is no CameraMover to ask, and it is told the same way as a failed
    /// search.
    /// </summary>
    private static void Tell(bool? isThere)
    {
        if (isThere != true)
            Notices.Show("There is none");
    }

    /// <summary>Red, green or blue; anything else takes the colour away.</summary>
    private static void Colour(string name, string colour)
    {
        Vector4 tint = colour switch
        {
            "red" => new(1, 0, 0, 0.6f),
            "green" => new(0, 1, 0, 0.6f),
            "blue" => new(0, 0, 1, 0.6f),
            _ => default,
        };
        // A name that is not found gives an empty loop: nothing is tinted and no notice appears.
        foreach (var view in SceneManager.Find(name)?.GetAllInChildren<ModelView>() ?? [])
            view.Tint = tint;
    }

    /// <summary>Takes the camera of whatever scene is open out of the hands of those who move it there.</summary>
    private sealed class PanZoom : Component
    {
        private const float Nearest = 2, Farthest = 60, Step = 2;

        /// <summary>
        /// The ground point caught at pointer down; while it is null, pointer moves are ignored.
        /// </summary>
        private Vector3? _grip;

        protected override void OnShown() => WorldInput.Received += Take;

        protected override void OnHidden()
        {
            WorldInput.Received -= Take;
            Hold(isHeld: false);
        }

        /// <summary>
        /// The pointer up may go missing when focus changes, so a drag is dropped rather than
        /// resumed from an old point.
        /// </summary>
        protected override void OnFocus(bool focused) => _grip = null;

        /// <summary>Each frame, as scenes come and go.</summary>
        protected override void OnFrame() => Hold(isHeld: true);

        private static void Hold(bool isHeld)
        {
            if (Camera.Main?.Node is not { } eye)
                return;
            foreach (var mover in ((Component?[])[eye.Get<CameraMover>(), eye.Get<CameraHandler>(), eye.Get<PvPCameraDragControll>()]).OfType<Component>())
                mover.Enabled = !isHeld;
        }

        private void Take(InputEvent input)
        {
            if (Camera.Main is not { } camera)
                return;
            var ground = camera.ScreenToGround(new(input.X, input.Y));
            switch (input.Kind)
            {
                case InputKind.PointerDown:
                    _grip = ground;
                    break;
                case InputKind.PointerMove when _grip is { } grip:
                    // Puts the gripped point back under the pointer: caught at x 10 with the
                    // pointer now over 12, the camera shifts by -2. The grip stays as it is, since
                    // after the shift the pointer is over it again.
                    camera.Node.Position += grip - ground;
                    break;
                case InputKind.PointerUp:
                    _grip = null;
                    break;
                case InputKind.Wheel:
                    // A positive DeltaY comes nearer: from 10, a DeltaY of 1 gives 8, while from 3
                    // it would give 1 and is held at 2.
                    camera.Height = Math.Clamp(camera.Height - input.DeltaY * Step, Nearest, Farthest);
                    break;
                // DeltaX serves as a factor: 1.25 at height 20 gives 16. The guard keeps zero from
                // dividing the height.
                case InputKind.Pinch when input.DeltaX > 0:
                    camera.Height = Math.Clamp(camera.Height / input.DeltaX, Nearest, Farthest);
                    break;
            }
        }
    }
}
