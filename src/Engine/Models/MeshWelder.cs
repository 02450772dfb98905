/*
 * Turns loose triangles into a mesh with shared vertices and two index lists, one for drawing and
 * one for shadows. Weld sets the outline directions first, then picks the faces to keep and looks
 * up each of their corners through IndexOf. Corners come in threes, wound so that their cross
 * product points outwards.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Velmor.Engine.Models;

/// <summary>Merges equal corners and drops faces that nobody sees.</summary>
internal static class MeshWelder
{
    public static Mesh Weld(Span<MeshVertex> corners, Vector3? towardsCamera, Vector3? towardsSun)
    {
        // Must come before merging, as the outline is among the bytes compared. It also counts
        // faces that are dropped below.
        SetOutlines(corners);
        var vertices = new List<MeshVertex>(corners.Length / 2);
        var indices = new List<int>(corners.Length);
        var shadow = new List<int>(corners.Length);
        // At least twice as many slots as corners leaves some empty, so that a search ends. The
        // power of two lets a mask wrap the index: 300 corners give 1024 slots.
        int[] slots = new int[(int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(16, corners.Length * 2))];

        for (int i = 0; i < corners.Length; i += 3)
        {
            var across = Vector3.Cross(corners[i + 1].Position - corners[i].Position, corners[i + 2].Position - corners[i].Position);
            // A little tolerance keeps faces that are seen edge-on: they close gaps between their neighbours.
            bool seen = towardsCamera is not { } eye || Vector3.Dot(across, eye) > -0.02f * across.Length();
            // Without a direction each face counts as lit, and likewise as seen.
            bool lit = towardsSun is not { } sun || Vector3.Dot(across, sun) > 0;
            if (!seen && !lit)
                continue;
            for (int k = 0; k < 3; k++)
            {
                int index = IndexOf(corners[i + k], vertices, slots);
                if (seen)
                    indices.Add(index);
                if (lit)
                    shadow.Add(index);
            }
        }
        return new Mesh([.. vertices], [.. indices], [.. shadow]);
    }

    private static int IndexOf(in MeshVertex vertex, List<MeshVertex> vertices, int[] slots)
    {
        // Corners merge only when all their bytes agree, so hard edges keep separate vertices for
        // their different normals.
        var bytes = MemoryMarshal.AsBytes(new ReadOnlySpan<MeshVertex>(in vertex));
        ulong hash = 14695981039346656037;
        foreach (ulong part in MemoryMarshal.Cast<byte, ulong>(bytes))
            hash = BitOperations.RotateLeft((hash ^ part) * 0x9E3779B97F4A7C15, 29);
        int slot = (int)(hash >> 20) & (slots.Length - 1);
        while (slots[slot] != 0)
        {
            int found = slots[slot] - 1;
            if (MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(vertices).Slice(found, 1)).SequenceEqual(bytes))
                return found;
            slot = (slot + 1) & (slots.Length - 1);
        }
        vertices.Add(vertex);
        // Stores the index plus one, because zero marks an empty slot.
        slots[slot] = vertices.Count;
        return vertices.Count - 1;
    }

    private static void SetOutlines(Span<MeshVertex> corners)
    {
        var sums = new Dictionary<(int, int, int, int), Vector3>(corners.Length / 4);
        foreach (ref readonly var corner in corners)
            CollectionsMarshal.GetValueRefOrAddDefault(sums, Place(corner), out _) += corner.Normal;
        foreach (ref var corner in corners)
        {
            var sum = sums[Place(corner)];
            // Normals that cancel out, as on two faces back to back, leave no direction, so the
            // corner keeps its own.
            corner.Outline = sum.LengthSquared() > 1e-6f ? Vector3.Normalize(sum) : corner.Normal;
        }
    }

    /// <summary>
    /// Rounds to steps of 0.002, so that tiny differences in position still share an outline.
    /// Corners on different bones stay apart.
    /// </summary>
    private static (int, int, int, int) Place(in MeshVertex corner) =>
        ((int)MathF.Round(corner.Position.X * 500), (int)MathF.Round(corner.Position.Y * 500), (int)MathF.Round(corner.Position.Z * 500), corner.Bone);
}
