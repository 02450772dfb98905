using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Ui;

/// <summary>The tiles of everything that has an entity id: each kind of thing keeps its colour wherever it shows.</summary>
public static class Tiles
{
    public static ItemTile Of(int id, float size = 70) => new($"{id}", ColorOf(id), size);

    /// <summary>With the thing's name below.</summary>
    public static Column Named(int id, float size, TextLook look, string count = "") => new()
    {
        Gap = 3,
        Children =
        {
            new ItemTile($"{id}", ColorOf(id), size) { AlignX = Align.Center, Count = count },
            new Label(EntityNames.Of(id), look) { TextAlign = Align.Center, Wraps = true, MaxLines = 2, MinHeight = look.Size * 2.7f },
        },
    };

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
