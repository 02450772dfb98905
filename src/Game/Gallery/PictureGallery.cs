using System.Globalization;
using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Gallery;

/// <summary>All pictures of things as the interface shows them.</summary>
public static class PictureGallery
{
    public static void Build(Scene scene)
    {
        var grid = new Grid(12) { Gap = 10 };
        foreach (string key in ModelCatalogue.Ids.Order().Select(id => id.ToString(CultureInfo.InvariantCulture)).Concat(Enum.GetNames<Symbol>().Select(name => name.ToLowerInvariant())))
            grid.Add(new Icon(key, 88));
        scene.Add(new UiRoot { new Panel("Pictures") { grid } });
    }
}
