using System.Numerics;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Fight.Scenery;

namespace Velmor.Fight.Defence;

/// <summary>Shows the player's half of the field in any window, above the cards.</summary>
internal sealed class DefenceView : Component
{
    private const float Height = 15.5f, Width = 19.5f;

    private static readonly Vector3 s_middle = new(-7.6f, FightField.GroundHeight, 1.7f);

    private Vector3 _start;

    protected override void OnCreated() => _start = Node.Position;

    protected override void OnLateFrame()
    {
        Get<Camera>()!.Height = MathF.Max(Height, Width * Screen.Size.Y / Screen.Size.X);
        Node.Position = _start + s_middle;
    }
}
