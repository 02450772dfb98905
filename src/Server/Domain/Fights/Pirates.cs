using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.World;

namespace Velmor.Server.Domain;

/// <summary>A ship of pirates that comes, lies before the village for a day, and leaves with loot unless it is beaten.</summary>
public sealed class Visit
{
    public int Arrives { get; set; }
    public int Leaves { get; set; }

    /// <summary>They are being fought, and leave no earlier than this.</summary>
    public int FoughtUntil { get; set; }
}

/// <summary>
/// Pirates need nobody to watch them: what happened while the player was away is settled when he comes back. However long
/// that was, it was one raid. Each token calls one ship; none comes by itself.
/// </summary>
public static class Pirates
{
    /// <returns>Whether pirates came to know the village, or left it.</returns>
    public static bool Settle(Turn turn)
    {
        var visit = turn.Player.Pirates;
        if (visit is null)
        {
            if (turn.Amount(TokenIds.TokenShowPirate) < 1)
                return false;
            Expect(turn, turn.Now, turn.Now + RaidRules.VisitSeconds);
            return true;
        }
        if (turn.Now <= visit.Leaves || turn.Now < visit.FoughtUntil)
            return false;
        Raids.Record(turn, Raids.Loot(turn));
        SailAway(turn);
        return true;
    }

    /// <summary>The player goes aboard: until the fight is decided, nobody sails away with the loot.</summary>
    public static void Engage(Turn turn)
    {
        if (turn.Player.Pirates is not { } visit || !IsHere(turn, visit))
            throw new Refusal("no pirates are here");
        visit.FoughtUntil = turn.Now + RaidRules.FightSeconds;
    }

    public static void Decided(Turn turn, FightReport report)
    {
        if (report.Type != FightTypeEnum.PirateAttack || turn.Player.Pirates is not { } visit || !IsHere(turn, visit))
            return;
        visit.FoughtUntil = 0;
        if (report.Result == FightResult.WON)
            SailAway(turn);
    }

    /// <summary>Developers call them for any time, in place of those whom tokens have called: these would be here at once.</summary>
    public static void Call(Turn turn, int arrival, int departure)
    {
        turn.Take(TokenIds.TokenShowPirate, turn.Amount(TokenIds.TokenShowPirate));
        Expect(turn, arrival, departure);
    }

    /// <summary>A clock that ran ahead and was set right must not keep them away, or here, for longer than their time.</summary>
    /// <returns>Whether anything had to be set right.</returns>
    public static bool Restore(Turn turn)
    {
        // Whom a token calls is here at once.
        int longest = turn.Amount(TokenIds.TokenShowPirate) > 0 ? 0 : RaidRules.LongestWait;
        if (turn.Player.Pirates is not { } visit || visit.Arrives <= turn.Now + longest)
            return false;
        Expect(turn, turn.Now, turn.Now + RaidRules.VisitSeconds);
        return true;
    }

    public static bool AreHere(Turn turn) => turn.Player.Pirates is { } visit && IsHere(turn, visit);

    private static bool IsHere(Turn turn, Visit visit) => visit.Arrives < turn.Now;

    private static void Expect(Turn turn, int arrival, int departure) =>
        turn.Player.Pirates = new Visit { Arrives = arrival, Leaves = departure };

    private static void SailAway(Turn turn)
    {
        turn.Player.Pirates = null;
        // Developers call them without one.
        turn.Take(TokenIds.TokenShowPirate, Math.Min(1, turn.Amount(TokenIds.TokenShowPirate)));
    }
}
