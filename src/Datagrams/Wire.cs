using System.Buffers.Binary;

namespace Velmor.Datagrams;

internal enum CommandKind : byte
{
    Acknowledge = 1,
    Connect = 2,
    VerifyConnect = 3,
    Disconnect = 4,
    Ping = 5,
    Reliable = 6,
    Unreliable = 7,
    Fragment = 8,
    Unsequenced = 9,
    BandwidthLimit = 10,
    ThrottleConfigure = 11,
    UnreliableFragment = 12,
}

/// <summary>
/// A datagram is a header and any number of commands, all numbers with the highest byte first. The header: the
/// receiver's number for the sender with session and flags, then mostly the time of sending. A command: kind and flags,
/// channel, sequence number, and what its kind adds.
/// </summary>
internal static class Wire
{
    public const int HeaderSize = 4;

    /// <summary>Of a datagram without its time.</summary>
    public const int ShortHeaderSize = 2;

    public const int CommandHeaderSize = 4;
    public const int MinimumMtu = 576;
    public const int MaximumMtu = 4096;
    public const uint MaximumWindow = 65536;
    public const int MaximumCommands = 32;

    /// <summary>The number of a peer that does not know yet how the other end calls it.</summary>
    public const ushort NobodyYet = 0xFFF;

    public const ushort SentTimeFlag = 0x8000;
    public const ushort CompressedFlag = 0x4000;
    public const int SessionShift = 12;
    public const int SessionMask = 3;
    public const byte NoSession = 0xFF;

    public const byte AcknowledgeFlag = 0x80;
    public const byte KindMask = 0x0F;
    public const byte ControlChannel = 0xFF;

    /// <summary>Sizes with the command's header and without the message that some kinds carry; 0 for no such kind.</summary>
    private static ReadOnlySpan<byte> Sizes => [0, 8, 48, 44, 8, 4, 6, 8, 24, 8, 12, 16, 24, 0, 0, 0];

    public static int SizeOf(CommandKind kind) => Sizes[(byte)kind];

    /// <summary>Where a kind that carries a message says how long it is, or 0.</summary>
    public static int LengthOffset(CommandKind kind) => kind switch
    {
        CommandKind.Reliable => 4,
        CommandKind.Unreliable or CommandKind.Unsequenced or CommandKind.Fragment or CommandKind.UnreliableFragment => 6,
        _ => 0,
    };

    public static ushort U16(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadUInt16BigEndian(bytes[at..]);

    public static uint U32(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadUInt32BigEndian(bytes[at..]);

    public static void Put(Span<byte> bytes, int at, ushort value) => BinaryPrimitives.WriteUInt16BigEndian(bytes[at..], value);

    public static void Put(Span<byte> bytes, int at, uint value) => BinaryPrimitives.WriteUInt32BigEndian(bytes[at..], value);
}
