using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Rules.Entities;

namespace Velmor.Gallery;

/// <summary>All pictures of things as the interface shows them, a page for each kind.</summary>
public static class PictureGallery
{
    private static readonly (string Name, Func<IEnumerable<string>> Keys)[] s_pages =
    [
        ("Pictures", () => Keys(id => id < 300)),
        ("Pictures Treasures", () =>
            Keys(id => id is > 300 and < 1000 or > 3000 and < 4000).Concat(Enum.GetNames<Symbol>()).Concat(Enum.GetNames<Character>())),
        ("Pictures Troops", () => Keys(id => EntityKinds.Of(id) is ItemTypeE.UNIT or ItemTypeE.SPELL)),
        ("Pictures Buildings", () => Keys(id => EntityKinds.Of(id) == ItemTypeE.BUILDING)),
    ];

    public static void Register()
    {
        foreach (var (name, keys) in s_pages)
            SceneManager.Register(name, scene => Build(scene, [.. keys()]));
    }

    private static IEnumerable<string> Keys(Func<int, bool> wanted) => ModelCatalogue.Ids.Where(wanted).Order().Select(id => $"{id}");

    private static void Build(Scene scene, string[] keys)
    {
        var grid = new Grid(keys.Length > 40 ? 12 : 8) { Gap = 8 };
        foreach (string key in keys)
            grid.Add(new Icon(key, keys.Length > 60 ? 72 : 88));
        scene.Add(new UiRoot { new Panel("Pictures") { grid } });
    }
}
