using System.Buffers.Binary;
using System.Buffers.Text;
using System.Security.Cryptography;
using Velmor.Server.Storage;

namespace Velmor.Server.LaneFight;

/// <summary>
/// What players show where lane fights are told and arranged, as nothing is encrypted there: whoever overhears a ticket can do
/// nothing with it elsewhere, and there not for long. Every answer to a signed-in player brings a new one.
/// </summary>
public sealed class Tickets(TimeProvider clock)
{
    private const int NumbersSize = sizeof(int) + 2 * sizeof(long), Size = NumbersSize + HMACSHA256.HashSizeInBytes;

    /// <summary>Longer than a fight, in which the game asks for nothing else.</summary>
    private static readonly TimeSpan s_life = TimeSpan.FromMinutes(15);

    private readonly byte[] _key = RandomNumberGenerator.GetBytes(HMACSHA256.HashSizeInBytes);

    public string For(Session session)
    {
        Span<byte> ticket = stackalloc byte[Size];
        BinaryPrimitives.WriteInt32BigEndian(ticket, session.Player);
        BinaryPrimitives.WriteInt64BigEndian(ticket[4..], session.Issued);
        BinaryPrimitives.WriteInt64BigEndian(ticket[12..], (clock.GetUtcNow() + s_life).ToUnixTimeSeconds());
        HMACSHA256.HashData(_key, ticket[..NumbersSize], ticket[NumbersSize..]);
        return Base64Url.EncodeToString(ticket);
    }

    /// <returns>Null for what is no ticket of ours, or no longer one.</returns>
    public Session? Read(string? text)
    {
        Span<byte> ticket = stackalloc byte[Size], seal = stackalloc byte[HMACSHA256.HashSizeInBytes];
        if (text is null || !Base64Url.IsValid(text, out int length) || length != Size || !Base64Url.TryDecodeFromChars(text, ticket, out _))
            return null;
        HMACSHA256.HashData(_key, ticket[..NumbersSize], seal);
        return CryptographicOperations.FixedTimeEquals(seal, ticket[NumbersSize..])
            && BinaryPrimitives.ReadInt64BigEndian(ticket[12..]) >= clock.GetUtcNow().ToUnixTimeSeconds()
            ? new(BinaryPrimitives.ReadInt32BigEndian(ticket), BinaryPrimitives.ReadInt64BigEndian(ticket[4..]))
            : null;
    }
}
