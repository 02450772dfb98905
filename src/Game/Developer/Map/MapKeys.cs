using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.World;

namespace Velmor.Developer;

/// <summary>On the world map: S writes the map as it is to the log, R the map as it is stored.</summary>
internal sealed class MapKeys : Component
{
    public static void AddTo(Scene scene)
    {
        if (Vars.IsDevelopmentBuild)
            scene.Add(new Node("Keys") { Components = { new MapKeys() } });
    }

    protected override void OnShown() => WorldInput.Received += Take;

    protected override void OnHidden() => WorldInput.Received -= Take;

    private static void Take(InputEvent input)
    {
        if (input is not { Kind: InputKind.KeyDown, Repeat: false })
            return;
        if (input.Key == Key.S)
            Log.Info("MAP SAVE: " + WorldMapIslandHolder.mapSave.Write());
        else if (input.Key == Key.R)
            Log.Info("MAP READ: " + StoredSettings.GetText(WorldMapIslandHolder.Key, "no registry"));
    }
}
