using System.Numerics;
using System.Runtime.CompilerServices;

namespace Velmor.Engine.Models;

/// <summary>A colour as it is seen (not linear), 0 to 1. Hexadecimal numbers convert to it: <c>Rgb roof = 0xE4553B;</c></summary>
public readonly record struct Rgb(float R, float G, float B)
{
    public static readonly Rgb White = new(1, 1, 1);

    public static implicit operator Rgb(int hex) =>
        new(((hex >> 16) & 255) / 255f, ((hex >> 8) & 255) / 255f, (hex & 255) / 255f);

    public static Rgb operator *(Rgb c, float brightness) => new(c.R * brightness, c.G * brightness, c.B * brightness);

    public Rgb Mix(Rgb other, float share) =>
        new(R + (other.R - R) * share, G + (other.G - G) * share, B + (other.B - B) * share);

    public Vector3 ToVector() => new(R, G, B);

    /// <summary>Four bytes in the order red, green, blue, opaque.</summary>
    public uint Packed => Byte(R) | (Byte(G) << 8) | (Byte(B) << 16) | 0xFF000000;

    /// <summary>The hexadecimal number that converts back to this colour.</summary>
    public int Hex => (int)((Byte(R) << 16) | (Byte(G) << 8) | Byte(B));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Byte(float value) => (uint)Math.Clamp(value * 255 + 0.5f, 0, 255);
}
