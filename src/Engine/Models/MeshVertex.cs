using System.Numerics;
using System.Runtime.InteropServices;

namespace Velmor.Engine.Models;

/// <summary>One corner of a mesh, laid out as the graphics card reads it.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public struct MeshVertex
{
    public Vector3 Position;
    public short NormalX, NormalY, NormalZ, NormalPad;

    /// <summary>The normal averaged over all corners at this place; outlines grow along it without tearing.</summary>
    public sbyte OutlineX, OutlineY, OutlineZ, OutlinePad;

    public uint Colour;
    public byte Bone;

    /// <summary>How far wind moves this corner, in sixteenths.</summary>
    public byte Sway;

    /// <summary>Light of its own, in hundredths.</summary>
    public byte Glow;

    public Surface Surface;

    public const int Size = 32;

    public Vector3 Normal
    {
        readonly get => new(NormalX / 32767f, NormalY / 32767f, NormalZ / 32767f);
        set => (NormalX, NormalY, NormalZ) = ((short)(value.X * 32767), (short)(value.Y * 32767), (short)(value.Z * 32767));
    }

    public Vector3 Outline
    {
        set => (OutlineX, OutlineY, OutlineZ) = ((sbyte)(value.X * 127), (sbyte)(value.Y * 127), (sbyte)(value.Z * 127));
    }
}
