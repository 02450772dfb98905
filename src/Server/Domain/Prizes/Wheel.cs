using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Server.Domain;

/// <summary>
/// The wheel of fortune. It draws when the spin is paid for; the prize waits as a claim until the wheel has come to rest,
/// so that a game closed in the middle of a turn still gets it.
/// </summary>
public static class Wheel
{
    public const int FreeSpinSeconds = 6 * 3600;

    private const string Won = "wheel";

    /// <summary>Slices that can be drawn. The last one is there for those who like to hope.</summary>
    private const int Drawn = 5;

    /// <summary>Whoever comes to the wheel finds a free spin, if the last one is long enough ago.</summary>
    public static void Visit(Turn turn)
    {
        if (turn.Now < turn.Player.NextSpin)
            return;
        turn.Player.NextSpin = turn.Now + FreeSpinSeconds;
        turn.Grant(TokenIds.TokenSpinWheel, 1);
    }

    public static (int Slice, int Place) Spin(Turn turn, Item[][] slices)
    {
        turn.Take(TokenIds.TokenSpinWheel, 1);
        // Everybody's first spin wins the same, which the next quests build on.
        int slice = turn.Player.HasSpun ? turn.Luck.Next(Drawn) : 0;
        int place = turn.Player.HasSpun ? turn.Luck.Next(slices[slice].Length) : 1;
        turn.Player.HasSpun = true;
        Claims.Open(turn, Won, slices[slice][place].id, slices[slice][place].amount);
        return (slice, place);
    }

    /// <summary>What was won and not fetched yet.</summary>
    public static IEnumerable<Item> Unclaimed(Turn turn) => turn.Player.Claims
        .Where(claim => claim.For == Won && claim.Until > turn.Now).Select(claim => new Item { id = claim.Item, amount = claim.Amount });
}
