using System.Buffers.Binary;

namespace Zurazar;

/// <summary>One thing that happened, as it travels: its type in four bytes, then its fields.</summary>
public sealed class NetworkAction
{
    private const int TypeSize = sizeof(int);

    private NetworkAction(NetworkActionE type, PacketObject packet) => (ActionType, PObject) = (type, packet);

    public NetworkActionE ActionType { get; }

    public PacketObject PObject { get; }

    public static byte[] ToBytes(NetworkActionE pNetworkAction, PacketObject pPacketObject)
    {
        var payload = PacketObject.ToBytes(pNetworkAction, pPacketObject);
        var bytes = new byte[TypeSize + payload.Length];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, (int)pNetworkAction);
        payload.CopyTo(bytes, TypeSize);
        return bytes;
    }

    /// <summary>The type of a packet, or <see cref="NetworkActionE.Error"/> for one that is none.</summary>
    public static NetworkActionE ParseActionType(ReadOnlySpan<byte> pData)
    {
        var type = pData.Length < TypeSize ? NetworkActionE.Error : (NetworkActionE)BinaryPrimitives.ReadInt32LittleEndian(pData);
        return Enum.IsDefined(type) ? type : NetworkActionE.Error;
    }

    /// <exception cref="BadPacketFormatException">It is no action, or has the wrong length.</exception>
    /// <exception cref="FormatException">It lacks something that its type needs.</exception>
    public static NetworkAction FromBytes(ReadOnlySpan<byte> pData)
    {
        var type = ParseActionType(pData);
        return type == NetworkActionE.Error
            ? throw new BadPacketFormatException()
            : new(type, PacketObject.FromBytes(type, pData[TypeSize..]));
    }
}
