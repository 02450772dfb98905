namespace Velmor.Datagrams;

/// <summary>A command on its way out; one that wants confirmation is kept until it has it.</summary>
internal sealed class OutgoingCommand(CommandKind kind, byte channel, ushort sequence, byte[] head, ReadOnlyMemory<byte> data)
{
    public CommandKind Kind { get; } = kind;

    public byte Channel { get; } = channel;

    public ushort Sequence { get; } = sequence;

    public byte[] Head { get; } = head;

    public ReadOnlyMemory<byte> Data { get; } = data;

    public int Size => Head.Length + Data.Length;

    /// <summary>The memory that it takes, with all that stands around it.</summary>
    public int Cost => Size + 200;

    public bool WantsAcknowledgement => (Head[0] & Wire.AcknowledgeFlag) != 0;

    public int Attempts { get; set; }

    public uint FirstSentAt { get; set; }

    public uint SentAt { get; set; }

    public uint Patience { get; set; }

    /// <summary>Finds the one that was sent and is now confirmed.</summary>
    public static OutgoingCommand? TakeOut(LinkedList<OutgoingCommand> commands, byte channel, ushort sequence)
    {
        for (var node = commands.First; node != null; node = node.Next)
        {
            var command = node.Value;
            if (command.Attempts == 0 || !command.WantsAcknowledgement || command.Channel != channel || command.Sequence != sequence)
                continue;
            commands.Remove(node);
            return command;
        }

        return null;
    }
}
