using Velmor.Rules.Entities;

namespace Velmor.Server.Domain;

/// <param name="For">What the player did for it.</param>
/// <param name="Until">Whoever has not come for it by then gets nothing.</param>
public sealed record Claim(string For, int Item, int Amount, int Until);

/// <summary>
/// What the server owes a player. Clients fetch their rewards themselves and name them, so nothing is paid on their word:
/// whatever grants something (a fight, a wheel, a balloon) opens a claim when the server learns of it, and the client's
/// request redeems it, once and no further than it reaches.
/// </summary>
public static class Claims
{
    /// <summary>A client may have been closed before it fetched what it won.</summary>
    private const int Lifetime = 30 * 86400;

    private const int MostOpen = 100;

    private const string Collection = "collection";

    /// <summary>Longer than any game calls for an answer.</summary>
    private const int SecondsToCollect = 600;

    public static void Open(Turn turn, string what, int item, int amount, int lifetime = Lifetime)
    {
        var claims = turn.Player.Claims;
        claims.RemoveAll(claim => claim.Until <= turn.Now);
        int same = claims.FindIndex(claim => claim.For == what && claim.Item == item);
        long owed = (long)amount + (same < 0 ? 0 : claims[same].Amount);
        if (same >= 0)
            claims.RemoveAt(same);
        if (claims.Count == MostOpen)
            claims.RemoveAt(0);
        claims.Add(new Claim(what, item, (int)Math.Min(int.MaxValue, owed), turn.Now + lifetime));
    }

    /// <summary>The experience that collected goods bring. Games fetch it a moment later.</summary>
    public static void OpenForCollection(Turn turn, int experience) => Open(turn, Collection, EntityIds.Experience, experience, SecondsToCollect);

    /// <summary>Pays the experience that nobody has come for: the game was closed, or had not heard that it has collected.</summary>
    /// <returns>Whether there was any.</returns>
    public static bool PayForgotten(Turn turn)
    {
        var forgotten = turn.Player.Claims.FindAll(claim => claim.For == Collection && claim.Until <= turn.Now);
        turn.Player.Claims.RemoveAll(forgotten.Contains);
        foreach (var claim in forgotten)
            turn.Grant(claim.Item, claim.Amount);
        return forgotten.Count > 0;
    }

    public static long Owed(Turn turn, int item) =>
        turn.Player.Claims.Where(claim => claim.Item == item && claim.Until > turn.Now).Sum(claim => (long)claim.Amount);

    /// <summary>For developers, who may ask for anything. What is owed is settled by it, or the wheel would hand out its prize again.</summary>
    public static void Trust(Turn turn, int item, int amount)
    {
        if (amount > 0 && Owed(turn, item) >= amount)
            Redeem(turn, item, amount);
        else
            turn.Grant(item, amount);
    }

    /// <summary>Pays what a client asks for, out of what it is owed.</summary>
    public static void Redeem(Turn turn, int item, int amount)
    {
        Settle(turn, item, amount);
        turn.Grant(item, amount);
    }

    /// <summary>Strikes out what is about to be paid, or refuses.</summary>
    public static void Settle(Turn turn, int item, int amount)
    {
        if (amount < 1 || Owed(turn, item) < amount)
            throw new Refusal($"{amount} of {item} are not owed: no claim was opened for them");
        var claims = turn.Player.Claims;
        for (int i = 0; amount > 0; i++)
        {
            if (claims[i].Item != item || claims[i].Until <= turn.Now)
                continue;
            int paid = Math.Min(amount, claims[i].Amount);
            amount -= paid;
            claims[i] = claims[i] with { Amount = claims[i].Amount - paid };
        }
        claims.RemoveAll(claim => claim.Amount == 0);
    }
}
