using Velmor.Engine.Scenes;
using Velmor.Fight.Scenery;
using Velmor.Gallery;
using Velmor.Island.Scenery;

namespace Velmor;

/// <summary>All scenes by name.</summary>
public static class GameScenes
{
    public const string First = "Island";

    public static void Register()
    {
        SceneManager.Register("Island", IslandScenery.Build);
        SceneManager.Register("FightSketch", FightSketch.Build);
        SceneManager.Register("Gallery", ModelGallery.Build);
        SceneManager.Register("Pictures", PictureGallery.Build);
        WidgetGallery.Register();
        HomeGallery.Register();
    }
}
