using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Server.Domain;

/// <summary>A merchant's ship, as one player sees it.</summary>
public sealed class TradeShip
{
    public bool IsDocked { get; set; }

    /// <summary>When it leaves or, while it is away, when it comes.</summary>
    public int Until { get; set; }

    /// <summary>What is still open on this visit.</summary>
    public List<NpcTraderT> Requests { get; set; } = [];

    /// <summary>How many authored requests the player has had; grows by a whole visit's at once.</summary>
    public int Index { get; set; }

    /// <summary>The player has looked at this visit's requests: the next one brings others.</summary>
    public bool IsSeen { get; set; }
}

/// <summary>
/// Merchants call at the harbour with a handful of requests each. They sail when their time is up or nothing is left to
/// ask for, and come back after a while.
/// </summary>
public static class TradeShips
{
    // Seconds. A ship takes the entry of the number of authored requests that the player has had, or the last one.
    private static readonly int[] s_foodStay = [2700, 2700, 3000, 4800, 7200, 11400], s_foodAway = [300, 450, 600, 900, 1500, 1800];
    private static readonly int[] s_armyStay = [1800, 2700, 4080, 6060, 9120], s_armyAway = [600, 900, 1380, 2640, 3960];

    /// <summary>How long the ship stays or, while it is away, takes to come back.</summary>
    public static int SecondsOf(TraderType type, TradeShip ship)
    {
        int[] seconds = (type, ship.IsDocked) switch
        {
            (TraderType.food, true) => s_foodStay,
            (TraderType.food, false) => s_foodAway,
            (_, true) => s_armyStay,
            (_, false) => s_armyAway,
        };
        return seconds[Math.Min(ship.Index, seconds.Length - 1)];
    }

    /// <summary>Brings all ships to where they are by now.</summary>
    /// <returns>Whether any has come or gone.</returns>
    public static bool Settle(Turn turn)
    {
        bool any = false;
        foreach (var type in Enum.GetValues<TraderType>())
        {
            if (!Quests.IsCollected(turn, OpenerOf(type)))
                continue;
            if (!turn.Player.TradeShips.TryGetValue(type, out var ship))
                turn.Player.TradeShips[type] = ship = new TradeShip();
            if (ship.Until > turn.Now)
                continue;
            // Whoever missed it waits for its whole way; whoever missed its coming finds it with all its time left.
            if (ship.IsDocked)
                Leave(ship, type, turn.Now);
            else
                Arrive(turn, ship, type);
            any = true;
        }
        return any;
    }

    /// <summary>The player looks at what a merchant asks for.</summary>
    public static void Call(Turn turn, TraderType type)
    {
        if (turn.Player.TradeShips.GetValueOrDefault(type) is not { IsDocked: true, IsSeen: false } ship)
            return;
        ship.IsSeen = true;
        if (ship.Index < TradeRequests.Authored(turn, type).Count())
            ship.Index += TradeRequests.MostAtOnce;
    }

    /// <summary>Hands over all that a request asks for, and gets all that it promises.</summary>
    public static void Fulfil(Turn turn, TraderType type, int id)
    {
        if (turn.Player.TradeShips.GetValueOrDefault(type) is not { IsDocked: true } ship || ship.Requests.Find(open => open.id == id) is not { } request)
            throw new Refusal($"request {id} is not open");
        turn.Take(request.request);
        Call(turn, type);
        foreach (var item in request.reward)
            turn.Grant(item.id, item.amount);
        turn.Player.Items[TokenOf(type)] = 1;
        ship.Requests.Remove(request);
        if (ship.Requests.Count == 0)
            Leave(ship, type, turn.Now);
    }

    /// <summary>The quest after which the merchant knows the way.</summary>
    private static int OpenerOf(TraderType type) => type == TraderType.food ? QuestIds.SamuelComes : QuestIds.KarlosComes;

    /// <summary>Stands for having traded with him.</summary>
    private static int TokenOf(TraderType type) => type == TraderType.food ? TokenIds.TokenTraderSamuel : TokenIds.TokenTraderCarlos;

    private static void Arrive(Turn turn, TradeShip ship, TraderType type)
    {
        (ship.IsDocked, ship.IsSeen) = (true, false);
        ship.Until = turn.Now + SecondsOf(type, ship);
        ship.Requests = TradeRequests.Next(turn, type, ship.Index);
    }

    private static void Leave(TradeShip ship, TraderType type, int now)
    {
        ship.IsDocked = false;
        ship.Until = now + SecondsOf(type, ship);
        ship.Requests = [];
    }
}
