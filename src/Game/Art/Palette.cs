/*
 * Names the colours that models share through a static using, and from which Look takes its two
 * team colours.
 */
using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>The colours of the whole game. New ones belong here, not into the models.</summary>
public static class Palette
{
    /// <summary>
    /// These are fields and not constants, so they cannot be default values of parameters; Bush
    /// takes null instead and falls back to Leaf. White is a warm 0xFFFAF0, which is why clouds
    /// write 0xFFFFFF themselves.
    /// </summary>
    public static readonly Rgb
        Wall = 0xFFEBC8,
        CornerStone = 0xE9D3AC,
        Marble = 0xF4E6CF,
        Step = 0xE6DCCB,
        Stone = 0xCFC4B4,
        DarkStone = 0x9C9389,
        Rock = 0xB4A594,
        Wood = 0xA9703F,
        DarkWood = 0x7A4A2A,
        LightWood = 0xD09A5C,
        Board = 0xCB9358,
        Soil = 0x8E5C38,
        Straw = 0xF0C55A,
        Gold = 0xFFBC33,
        Iron = 0xA9B3C4,
        DarkIron = 0x6B7488,
        Steel = 0xE4ECF6,
        Glass = 0x6FC3EA,
        White = 0xFFFAF0,
        Cloth = 0xF3E3C0,
        Dark = 0x3A2C3C,
        Skin = 0xF6C08E,
        Blue = 0x3D86DE,
        Red = 0xE4553B,
        Barn = 0xE2583E,
        Orange = 0xF2913D,
        Teal = 0x2BB39E,
        Purple = 0x8C62D0,
        Leaf = 0x6FB53C,
        DarkLeaf = 0x5BA446,
        Blossom = 0xFF7FA0,
        Cream = 0xFFF3C0,
        Water = 0x5CCBE0;
}
