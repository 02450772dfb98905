using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Fight.Defence;

/// <summary>Keeps the island out of sight and reach for as long as another scene lies on it. It lives on meanwhile.</summary>
internal sealed class HiddenIsland : Component
{
    private readonly Camera? _camera = SceneManager.Current?.Root.GetInChildren<Camera>();

    private readonly UiRoot[] _layers =
        [.. SceneManager.Current?.Root.SelfAndDescendants().OfType<UiRoot>().Where(static root => root.Order < HomeScreen.LayerOrder + 100) ?? []];

    protected override void OnCreated() => Show(false);

    protected override void OnDestroyed() => Show(true);

    private void Show(bool isShown)
    {
        if (_camera.Exists())
            _camera.Enabled = isShown;
        foreach (var layer in _layers)
        {
            if (layer.Exists())
                layer.Opacity = isShown ? 1 : 0;
        }
        if (CameraClickOnObject.cameraClickOnObject is { } island)
            island.block = !isShown;
    }
}
