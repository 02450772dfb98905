using Velmor.Rules.Fight;

namespace Velmor.Server.Domain;

/// <summary>What a client reports of a fight that it has run itself.</summary>
/// <param name="Id">The fight, or <see cref="FightIds.AnyArena"/>.</param>
/// <param name="Amount">How far the player got in it.</param>
/// <param name="HasFled">The player gave up before either gate was hit.</param>
public sealed record FightReport(int Id, int Amount, FightResult Result, FightTypeEnum Type, bool HasFled = false);

public static class Fights
{
    private const int MostProgress = 100;

    public static void InsertFightResult(Turn turn, FightReport report)
    {
        if (report.Id != FightIds.AnyArena && FightIds.TypeOf(report.Id) is null)
            throw new Refusal($"there is no fight {report.Id}");
        if (report.Result is not (FightResult.WON or FightResult.LOST or FightResult.DRAW))
            throw new Refusal("a fight without a result");

        if (report.Id == FightIds.AnyArena)
            Enter(turn.Player.Statistics, report.Result);
        else if (report.Result == FightResult.WON && Holdings.IsFight(report.Id))
            Reach(turn, report.Id, Math.Max(1, report.Amount), (int)report.Type);
        // Else three surrenders would pay as much as a win.
        if (!report.HasFled || report.Result == FightResult.WON)
            Counting.Fought(turn, report);
        else
            DailyTasks.Fought(turn, report.Id);
    }

    /// <summary>
    /// Counts a fight against another player. Two who give in to each other at once, in many rooms, win no faster than by
    /// fighting. A defeat always counts: nobody takes the other's victory back by what else he has fought meanwhile.
    /// </summary>
    public static void CountMatch(Turn turn, FightResult result, bool hasFled = false)
    {
        bool hasHadTime = Sorties.HasHadTime(turn);
        if (hasHadTime)
            turn.Player.LastFight = turn.Now;
        else if (result != FightResult.LOST)
            return;
        InsertFightResult(turn, new(FightIds.AnyArena, result == FightResult.WON ? 1 : 0, result, FightTypeEnum.Arena, hasFled || !hasHadTime));
    }

    /// <summary>Keeps the best that was ever reached.</summary>
    public static void Reach(Turn turn, int id, int amount, int type)
    {
        if (!Holdings.IsFight(id) || amount is < 0 or > MostProgress)
            throw new Refusal($"fight {id} cannot stand at {amount}");
        var fights = turn.Player.Fights;
        fights[id] = new Fight(Math.Max(amount, fights.GetValueOrDefault(id)?.Amount ?? 0), type);
    }

    private static void Enter(Statistics statistics, FightResult result)
    {
        switch (result)
        {
            case FightResult.WON:
                statistics.Won++;
                statistics.Points += 25;
                break;
            case FightResult.LOST:
                statistics.Lost++;
                statistics.Points = Math.Max(0, statistics.Points - 15);
                break;
            default:
                statistics.Drawn++;
                break;
        }
    }
}
