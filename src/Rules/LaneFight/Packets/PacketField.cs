/*
 * Describes how one member of a PacketObject becomes a fixed number of bytes and back. Each
 * factory wraps a getter and a setter into a writer, a reader and a test for whether the member
 * was filled. Numbers are little-endian, and the caller gives the offset and an array with room
 * for Size bytes from there.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace Zurazar;

/// <summary>One field's place in a packet: how it is written and read, and whether an object has it.</summary>
internal sealed record PacketField(
    int Size, Action<PacketObject, byte[], int> Write, Action<PacketObject, byte[], int> Read, Func<PacketObject, bool> IsSet)
{
    /// <summary>
    /// Here -1 means not filled. An optional field passes as filled even then, so -1 can be a value
    /// of its own.
    /// </summary>
    public static PacketField Int(Func<PacketObject, int> get, Action<PacketObject, int> set, bool optional = false) => new(
        sizeof(int),
        (packet, bytes, at) => BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(at), get(packet)),
        (packet, bytes, at) => set(packet, BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(at))),
        packet => optional || get(packet) != -1);

    public static PacketField Float(Func<PacketObject, float> get, Action<PacketObject, float> set) => new(
        sizeof(float),
        (packet, bytes, at) => BinaryPrimitives.WriteSingleLittleEndian(bytes.AsSpan(at), get(packet)),
        (packet, bytes, at) => set(packet, BinaryPrimitives.ReadSingleLittleEndian(bytes.AsSpan(at))),
        packet => get(packet) != PacketObject.Unset.Float);

    /// <summary>
    /// The unset value is one of the 256 a byte can have, so it cannot also count as filled.
    /// </summary>
    public static PacketField Byte(Func<PacketObject, byte> get, Action<PacketObject, byte> set) => new(
        sizeof(byte),
        (packet, bytes, at) => bytes[at] = get(packet),
        (packet, bytes, at) => set(packet, bytes[at]),
        packet => get(packet) != PacketObject.Unset.Byte);

    /// <summary>
    /// Counts as filled either way, because false cannot be told from a flag nobody set. Any byte
    /// but 0 reads as true.
    /// </summary>
    public static PacketField Flag(Func<PacketObject, bool> get, Action<PacketObject, bool> set) => new(
        sizeof(byte),
        (packet, bytes, at) => bytes[at] = get(packet) ? (byte)1 : (byte)0,
        (packet, bytes, at) => set(packet, bytes[at] != 0),
        _ => true);

    /// <summary>
    /// Takes 12 bytes: X at the offset, Y 4 and Z 8 further on. A vector within about 0.00001 of
    /// the unset one counts as not filled.
    /// </summary>
    public static PacketField Vector(Func<PacketObject, Vector3> get, Action<PacketObject, Vector3> set) => new(
        3 * sizeof(float),
        (packet, bytes, at) =>
        {
            for (int i = 0; i < 3; i++)
                BinaryPrimitives.WriteSingleLittleEndian(bytes.AsSpan(at + i * sizeof(float)), get(packet)[i]);
        },
        (packet, bytes, at) => set(packet, new(
            BinaryPrimitives.ReadSingleLittleEndian(bytes.AsSpan(at)),
            BinaryPrimitives.ReadSingleLittleEndian(bytes.AsSpan(at + sizeof(float))),
            BinaryPrimitives.ReadSingleLittleEndian(bytes.AsSpan(at + 2 * sizeof(float))))),
        packet => Vector3.DistanceSquared(get(packet), PacketObject.Unset.Vector) >= 1e-10f);
}
