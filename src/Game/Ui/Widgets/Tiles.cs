using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Ui;

/// <summary>The tiles of everything that has an entity id: each kind of thing keeps its colour wherever it shows.</summary>
public static class Tiles
{
    public static ItemTile Of(int id, float size = 70) => new($"{id}", ColorOf(id), size);

    /// <summary>A press tells all that there is to know about the thing.</summary>
    public static ItemTile Explained(int id, float size = 70, string count = "")
    {
        var tile = Of(id, size);
        (tile.Count, tile.Tip, tile.Clicked) = (count, EntityNames.Of(id), () => Explain(id));
        return tile;
    }

    /// <summary>With the thing's name below.</summary>
    public static Column Named(int id, float size, TextLook look, string count = "") =>
        Named(new ItemTile($"{id}", ColorOf(id), size) { Count = count }, id, look);

    /// <summary>With the thing's name below, and all that there is to know behind it.</summary>
    public static Column NamedAndExplained(int id, float size, TextLook look, string count = "") => Named(Explained(id, size, count), id, look);

    public static void Explain(int id)
    {
        UiRoot.Sound?.Invoke("InfoAudio");
        Ways.Explain(id);
    }

    private static Column Named(ItemTile tile, int id, TextLook look)
    {
        tile.AlignX = Align.Center;
        return new()
        {
            Gap = 3,
            Children = { tile, new Label(EntityNames.Of(id), look) { TextAlign = Align.Center, Wraps = true, MaxLines = 2, MinHeight = look.Size * 2.7f } },
        };
    }

    public static SKColor ColorOf(int id) => EntityKinds.Of(id) switch
    {
        _ when id == EntityIds.Gold => Theme.Rgb(0xF0B040),
        _ when id == EntityIds.Rubies => Theme.Rgb(0xD8486A),
        _ when id == EntityIds.Experience => Theme.Rgb(0x4FA6E8),
        ItemTypeE.UNIT or ItemTypeE.SPELL => TroopCards.ColorOf(id),
        ItemTypeE.BUILDING => Theme.Rgb(0x6CB8DC),
        ItemTypeE.TECH => Theme.Rgb(0xB48AE0),
        ItemTypeE.SPEEDUP => Theme.Rgb(0x7FB0E8),
        ItemTypeE.ICON => Theme.Teal,
        _ => Theme.Rgb(0xF0C87C),
    };
}
