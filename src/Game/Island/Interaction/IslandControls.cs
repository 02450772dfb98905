using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Island;

/// <summary>Gives an island with buildings its camera, its taps and its signs.</summary>
public static class IslandControls
{
    public static CameraClickOnObject AddTo(Scene scene)
    {
        var island = new CameraClickOnObject();
        var eye = scene.Root.GetInChildren<Camera>()?.Node ?? scene.Add(new Node("Camera") { Components = { new Camera() } });
        eye.Add(new CameraMover());
        eye.Add(new CameraHandler());
        eye.Add(island);
        eye.Add(new IslandGuide(island));
        island.Signs = new IslandSigns(island);
        scene.Add(new UiRoot(IslandSigns.LayerOrder) { Name = "Signs", Children = { island.Signs } });
        return island;
    }
}
