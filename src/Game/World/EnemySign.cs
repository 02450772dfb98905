using System.Numerics;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.World;

/// <summary>Who is at home, and how strong: the captain's face over a ship, a coin before an island.</summary>
internal sealed class EnemySign(WorldMapEnemy enemy, Widget layer, Action clicked) : Component
{
    private readonly Widget _sign = enemy.IsShip
        ? new MapBubble($"{enemy.Avatar}", 44)
        {
            Clicked = clicked,
            Children = { new NameTag("", enemy.Data.enemyLevel + 1) { Floats = true, AlignX = Align.End, AlignY = Align.End, Margin = (0, 0, -13, 0) } },
        }
        : new NameTag("", enemy.Data.enemyLevel + 1) { Pivot = new(0.5f, 0.5f) };

    private readonly Vector3 _anchor = enemy.IsShip ? new(0, 2.5f, 0) : new(0, 0, 2.1f);

    /// <summary>After the camera.</summary>
    public override int Order => 20;

    protected override void OnStarted() => layer.Add(_sign);

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var pixel = camera.WorldToScreen(Node.WorldPosition + _anchor);
        _sign.Pin = UiRoot.ToUnits(pixel.X, pixel.Y);
    }
}
