using System.Text.Json;
using System.Text.Json.Serialization;
using Velmor.Rules.Records;
using Velmor.Server.Domain;

namespace Velmor.Server;

/// <summary>A player in memory: the living state, and the record of it that is safe on the disk.</summary>
internal sealed class Seat
{
    private static readonly JsonSerializerOptions s_compact = new() { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault };

    public Seat(byte[] stored, IEnumerable<(string Request, Answer Answer, long Time)> answers, DateTimeOffset now)
    {
        Stored = stored;
        Undo();
        Programs = new(State.Changed, State.Program, now.ToUnixTimeMilliseconds());
        foreach (var (request, answer, time) in answers)
            Answers.Add(request, answer, time, isStored: true);
    }

    public PlayerState State { get; private set; } = null!;
    public byte[] Stored { get; set; }
    public AnswerMemory Answers { get; } = new();
    public Programs Programs { get; }

    public DateTimeOffset UsedAt { get; set; }

    /// <summary>Notes who has changed something, if anything has changed.</summary>
    public void HaveChanged(SeenRecord program, int now)
    {
        if (!Write().AsSpan().SequenceEqual(Stored))
            (State.Program, State.Changed) = Programs.HaveChanged(program, now);
    }

    public byte[] Write() => Write(State);

    public static byte[] Write(PlayerState state) => JsonSerializer.SerializeToUtf8Bytes(state, s_compact);

    /// <summary>Reads the whole record, or a part of it.</summary>
    public static T Read<T>(ReadOnlySpan<byte> stored) => JsonSerializer.Deserialize<T>(stored, s_compact)!;

    public void Undo() => State = Read<PlayerState>(Stored);
}
