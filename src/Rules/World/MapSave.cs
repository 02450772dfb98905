using System.Text.Json;

namespace Velmor.Rules.World;

/// <summary>The player's world map, as it is kept on the device.</summary>
public sealed class MapSave
{
    public List<MapSaveEnemy> monsters { get; set; } = [];
    public List<MapSaveEnemy> ships { get; set; } = [];
    public List<MapSaveCorals> corals { get; set; } = [];

    public string Write() => GameJson.Write(this);

    /// <returns>Nothing for a text that is no map: whoever asks makes a new one.</returns>
    public static MapSave? Read(string text)
    {
        try
        {
            return text.Length == 0 ? null : GameJson.Read<MapSave>(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}

/// <summary>An island or a ship. Its id is its place in the list.</summary>
public sealed class MapSaveEnemy
{
    /// <summary>Its loot and units are drawn.</summary>
    public bool scouted { get; set; }
    public bool playerControlled { get; set; }
    public bool isDead { get; set; }
    public int enemyId { get; set; }
    public int fightId { get; set; }

    /// <summary>From 0; players see one more.</summary>
    public int enemyLevel { get; set; }
    public int row { get; set; }
    public int col { get; set; }

    /// <summary>An island's dish, or the picture of a ship's captain.</summary>
    public int sprite { get; set; }
    public int randomShip { get; set; }

    /// <summary>How far along its lane a ship starts.</summary>
    public float offset { get; set; }
    public string name { get; set; } = "";
    public MoveDirection direction { get; set; }
    public WorldMapEnemyTypeE type { get; set; }
    public List<MapSaveElement>? enemyLoot { get; set; }
    public List<MapSaveElement>? enemyUnits { get; set; }
}

/// <summary>A reef.</summary>
public sealed class MapSaveCorals
{
    public int rnd { get; set; }
    public int row { get; set; }
    public int col { get; set; }

    /// <summary>1, or -1 for its mirror image.</summary>
    public int orientation { get; set; } = 1;

    /// <summary>In percent.</summary>
    public int size { get; set; } = 100;
}

/// <summary>An entity with its amount, or a unit with its level.</summary>
public sealed record MapSaveElement(int id, int value);
