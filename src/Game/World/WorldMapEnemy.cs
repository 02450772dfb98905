using Velmor.Engine.Picking;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Rules.World;

namespace Velmor.World;

/// <summary>An island or a ship on the world map.</summary>
public sealed class WorldMapEnemy(MapSaveEnemy data) : Component
{
    /// <summary>Who rules the islands of each level.</summary>
    private static readonly int[] s_rulers = [6118, 6127, 6123, 6117, 6124];

    private Node? _flag;

    public MapSaveEnemy Data { get; } = data;

    public bool IsShip => Data.type == WorldMapEnemyTypeE.SHIP;

    /// <summary>The entity whose picture stands for the enemy.</summary>
    public int Avatar => IsShip ? Data.sprite : s_rulers[Math.Clamp(Data.enemyLevel, 0, s_rulers.Length - 1)];

    /// <summary>The player has seen what is there. An attack draws it too, but shows nothing.</summary>
    public bool IsScouted
    {
        get;
        set
        {
            field = value;
            if (_flag is not null)
                _flag.Active = value;
        }
    } = data.scouted;

    protected override void OnCreated()
    {
        var model = Node.AddChild(IsShip
            ? MapModels.Ship(Data.randomShip).CreateNode("Ship")
            : MapModels.Dish(Data.sprite).CreateNode("Island", ModelRole.Land));
        if (IsShip)
        {
            model.Scale = new(0.56f);
            model.Get<ModelView>()!.ShadowHeight = 0;
            Node.Add(new SphereCollider { Radius = 1.5f, Centre = new(0, 1, 0) });
            Node.Add(new ShipPatrol(Data, model));
        }
        else
        {
            // Higher levels are larger, and none lies quite as its neighbour.
            model.Scale = new(0.93f + Data.enemyLevel * 0.04f);
            model.Heading = (Data.row * 37 + Data.col * 53) % 70 - 35;
            Node.Add(new SphereCollider { Radius = 2, Centre = new(0, 0.5f, 0) });
        }
        _flag = Node.AddChild(MapModels.ScoutFlag.CreateNode("Scouted"));
        _flag.Position = IsShip ? new(0, 1.4f, 0) : new(1.5f, 0.1f, 0.9f);
        _flag.Active = IsScouted;
    }
}
