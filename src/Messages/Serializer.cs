using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using Google.FlatBuffers;

namespace Zurazar;

/// <summary>Turns records into frames and back. A frame is an id, the payload's length, and the payload.</summary>
public static class Serializer
{
    public const int HeaderSize = sizeof(ushort) + sizeof(uint);

    /// <summary>No message is nearly as long: who announces more is not one of us.</summary>
    public const int MostPayload = 64 * 1024;

    public static byte[] Serialize<T>(T message)
        where T : class
    {
        var builder = new FlatBufferBuilder(1024);
        builder.Finish(Codec<T>.Pack(builder, message));
        return builder.SizedByteArray();
    }

    /// <returns>False for what is no such record.</returns>
    public static bool Deserialize<T>(byte[] payload, [NotNullWhen(true)] out T? message)
        where T : class
    {
        message = null;
        if (payload.Length < sizeof(uint))
            return false;
        try
        {
            message = Codec<T>.Read(new(payload));
            return true;
        }
        catch (Exception e) when (e is ArgumentException or IndexOutOfRangeException or OverflowException)
        {
            // Offsets that lead out of the bytes.
            return false;
        }
    }

    public static byte[] Frame<T>(RPCMessageID id, T message)
        where T : class => Frame((ushort)id, Serialize(message));

    public static byte[] Frame(ushort id, ReadOnlySpan<byte> payload)
    {
        var frame = new byte[HeaderSize + payload.Length];
        BinaryPrimitives.WriteUInt16BigEndian(frame, id);
        BinaryPrimitives.WriteUInt32BigEndian(frame.AsSpan(sizeof(ushort)), (uint)payload.Length);
        payload.CopyTo(frame.AsSpan(HeaderSize));
        return frame;
    }

    public static (ushort Id, uint Length) Header(ReadOnlySpan<byte> frame) =>
        (BinaryPrimitives.ReadUInt16BigEndian(frame), BinaryPrimitives.ReadUInt32BigEndian(frame[sizeof(ushort)..]));
}
