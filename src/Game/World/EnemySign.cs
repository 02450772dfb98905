using System.Numerics;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.World;

/// <summary>
/// Who is at home, and how strong: the captain's face over a ship, a coin before an island. Between two rows of islands
/// there is no room over a ship, so there the face follows it.
/// </summary>
internal sealed class EnemySign(WorldMapEnemy enemy, Widget layer, Action clicked) : Component
{
    private const float Behind = 3;

    private readonly Widget _sign = enemy.IsShip
        ? new MapBubble($"{enemy.Avatar}", 40)
        {
            Clicked = clicked,
            Direction = -90 * WayOf(enemy).X,
            Pivot = new(0.5f, WayOf(enemy).X == 0 ? 1 : 0.4f),
            Children = { new NameTag("", enemy.Data.enemyLevel + 1) { Floats = true, AlignX = Align.End, AlignY = Align.End, Margin = (0, 0, -13, 0) } },
        }
        : new NameTag("", enemy.Data.enemyLevel + 1) { Pivot = new(0.5f, 0.5f) };

    private readonly Vector3 _anchor = !enemy.IsShip ? new(0, 0, 1.7f)
        : WayOf(enemy).X == 0 ? new(0, 2.5f, 0)
        : MapGrid.ToScene(-WayOf(enemy) * Behind) + new Vector3(0, 0.6f, 0);

    /// <summary>After the camera.</summary>
    public override int Order => 20;

    private static Vector3 WayOf(WorldMapEnemy ship) => MapGrid.Along(ship.Data.direction);

    protected override void OnStarted() => layer.Add(_sign);

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var pixel = camera.WorldToScreen(Node.WorldPosition + _anchor);
        _sign.Pin = UiRoot.ToUnits(pixel.X, pixel.Y);
    }
}
