using Velmor.Engine;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Events;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.World;
using Velmor.Startup;

namespace Velmor.World;

/// <summary>
/// Fills the sea with the player's map. It is drawn anew on each day on which the player signs in, and otherwise stays as it
/// is, whatever happens to the game.
/// </summary>
public sealed class WorldMapIslandHolder : Component
{
    /// <summary>Under which the map is stored.</summary>
    internal const string Key = "map_save";

    static WorldMapIslandHolder() => GameLoop.OnReset(() => mapSave = new());

    /// <summary>The map of the last visit.</summary>
    public static MapSave mapSave { get; private set; } = new();

    public static void SavePlayerPrefs()
    {
        StoredSettings.Set(Key, mapSave.Write());
        // Whoever was beaten stays beaten, even if the game ends right now.
        StoredSettings.Flush();
    }

    protected override void OnCreated()
    {
        var stored = RewardController.resetWmEvents ? null : MapSave.Read(StoredSettings.GetText(Key));
        mapSave = MapGenerator.Create(PlayerData.PlayerLevel, new FightRandom((ulong)Random.Shared.NextInt64()),
            RandomNicknameGenerator.GenerateRandomName, stored);
        SavePlayerPrefs();
        RewardController.resetWmEvents = false;

        foreach (var reef in mapSave.corals)
        {
            var node = Node.AddChild(MapModels.Reef(reef.rnd).CreateNode("Reef", ModelRole.Land));
            node.Position = MapGrid.PlaceOf(reef.row, reef.col);
            node.Scale = new(reef.size / 100f);
            node.Heading = reef.orientation * (25 + reef.row * 40);
        }
        foreach (var enemy in mapSave.monsters.Concat(mapSave.ships).Where(enemy => !enemy.isDead))
            Node.AddChild(new Node(enemy.name) { Position = MapGrid.PlaceOf(enemy.row, enemy.col), Components = { new WorldMapEnemy(enemy) } });
        Node.Heading = MapGrid.Angle;
    }
}
