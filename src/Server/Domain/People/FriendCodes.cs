using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Velmor.Server.Domain;

/// <summary>
/// Friend codes as their owners give them away: behind the code itself stand the time and a seal that nobody else can set,
/// so that a link from after a parting opens a door that older ones no longer do.
/// </summary>
public static class FriendCodes
{
    /// <summary>Of the code itself, by which friends know a player.</summary>
    public const int Length = 8;

    public static string Give(Turn turn) => Write(turn.Player, turn.Now);

    /// <returns>When its owner gave it away; 0 for the code alone, and for what he never gave.</returns>
    public static int TimeOf(string code, PlayerState owner) =>
        code.Length > Length * 2 && int.TryParse(code.AsSpan(Length, Length), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out int time)
            && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(code), Encoding.UTF8.GetBytes(Write(owner, time)))
            ? time
            : 0;

    private static string Write(PlayerState owner, int time)
    {
        string given = $"{owner.FriendCode}{time:X8}";
        // Nobody but the player and the server knows this of his numbers.
        byte[] seal = HMACSHA256.HashData(Encoding.UTF8.GetBytes(owner.Uuid), Encoding.UTF8.GetBytes(given));
        return given + Convert.ToHexString(seal.AsSpan(0, 5));
    }
}
