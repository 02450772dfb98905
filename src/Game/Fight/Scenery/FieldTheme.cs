/*
 * Holds the look of each kind of field, chosen by the theme name of an arena. Of builds a new
 * record in which the floor and four colours must be given, while the other properties fall back
 * to those of a green field in the sea. FieldPainting reads the floor and its colours, FieldProps
 * the names along the edges, and FightField the sun, sea and background.
 */
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;

namespace Velmor.Fight.Scenery;

/// <summary>
/// Chooses the painter in FieldPainting.Create. Planks also makes FightField.Create put up rails,
/// so the edge names of such a theme go unused there.
/// </summary>
public enum Floor
{
    Grass,
    Sand,
    Planks,
    Rock,
}

/// <summary>Ground, rock and light of a fight field.</summary>
internal sealed record FieldTheme(Floor Floor, Rgb Ground, Rgb Dark, Rgb Light, Rgb Cliff)
{
    public Rgb Rim { get; init; } = 0xACDC60;

    /// <summary>Seen around fields that lie in no sea.</summary>
    public Rgb Background { get; init; } = 0x2A6F9E;

    /// <summary>
    /// Turning this off also makes IsDark true: the field loses its sea and gets light painted
    /// around its lamps.
    /// </summary>
    public bool HasSea { get; init; } = true;

    /// <summary>Lights are seen on the ground.</summary>
    public bool IsDark => !HasSea;

    /// <summary>What grows or lies along the far edge, and along the near one, where it must be low.</summary>
    public string[] Behind { get; init; } = ["tree", "pine", "tree", "bush"];

    /// <summary>
    /// Names must be known to FieldProps.Decorate. Repeating one raises its odds: bush is drawn 2
    /// times in 5.
    /// </summary>
    public string[] Before { get; init; } = ["bush", "flowers", "bush", "fern", "rock"];

    /// <summary>
    /// A function, because the sun becomes a component of the field's node and each field needs its
    /// own.
    /// </summary>
    public Func<Sun> Sun { get; init; } = () => new();

    /// <summary>
    /// An unknown name gives the plain green field instead of an error.
    /// </summary>
    public static FieldTheme Of(string name) => name switch
    {
        "village" => new(Floor.Grass, 0x7DB544, 0x62983A, 0xA6D058, 0xC69C6C),
        "jungle" => new(Floor.Grass, 0x5CA04A, 0x3F7F3C, 0x8CC455, 0xA88258) { Rim = 0x9AD050, Behind = ["palm", "tree", "fern"] },
        "beach" => new(Floor.Sand, 0xF1D89C, 0xE0BE80, 0xFFEDBE, 0xD9B884) { Rim = 0xFFF2CC, Behind = ["palm", "rock"], Before = ["shell", "rock", "fern"] },
        "ship" => new(Floor.Planks, 0xCB9358, 0x9A6638, 0xE0AE70, 0x8F5830) { Rim = 0x7A4A2A },
        "cave" => new(Floor.Rock, 0x8A84A0, 0x6C6684, 0xA9A2BC, 0x5E5874)
        {
            Rim = 0xB4ACCC,
            HasSea = false,
            Background = 0x15121F,
            Sun = CaveLight,
            Behind = ["rock", "stalagmite", "crystal"],
            Before = ["rock", "rock", "mushroom"],
        },
        "lava" => new(Floor.Rock, 0x7A6468, 0x574850, 0x967C7A, 0x4C3C44)
        {
            Rim = 0xC08468,
            HasSea = false,
            Background = 0x1E1216,
            Sun = LavaLight,
            Behind = ["basalt", "vent", "basalt"],
            Before = ["ember", "ember", "bones"],
        },
        _ => new(Floor.Grass, 0x74AF40, 0x5F9A36, 0x98CC52, 0xC69C6C),
    };

    private static Sun CaveLight() => new() { Colour = new(0.80f, 0.72f, 0.95f), Sky = new(0.32f, 0.34f, 0.72f), Bounce = new(0.34f, 0.28f, 0.44f) };

    private static Sun LavaLight() => new() { Colour = new(1.55f, 1.10f, 0.78f), Sky = new(0.46f, 0.36f, 0.44f), Bounce = new(0.80f, 0.34f, 0.16f) };
}
