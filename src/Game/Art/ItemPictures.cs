using System.Globalization;
using Velmor.Engine;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Storage;
using Velmor.Engine.Ui;

namespace Velmor.Art;

/// <summary>Gives the interface its pictures of things: the key of an icon is an entity id or a <see cref="Symbol"/>.</summary>
public static class ItemPictures
{
    public static void ShowIn(App app)
    {
        // Changes with every change of the code that models are made by.
        string version = $"{typeof(ItemPictures).Module.ModuleVersionId:N}{typeof(MeshBuilder).Module.ModuleVersionId:N}"[..40];
        app.Pictures = new ModelPictures(app.Renderer, FindModel, DataFolder.Path is { } folder ? Path.Combine(folder, "pictures") : null, version);
        Icon.Find = app.Pictures.Find;
    }

    private static Prefab? FindModel(string key)
    {
        if (int.TryParse(key, CultureInfo.InvariantCulture, out int id))
            return ModelCatalogue.Has(id) ? ModelCatalogue.Get(id) : null;
        return Enum.TryParse<Symbol>(key, ignoreCase: true, out var symbol) ? symbol.Model() : null;
    }
}
