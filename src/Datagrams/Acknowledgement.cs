namespace Velmor.Datagrams;

/// <summary>A confirmation that is due to the other end.</summary>
internal readonly record struct Acknowledgement(CommandKind Kind, byte Channel, ushort Sequence, ushort SentTime);
