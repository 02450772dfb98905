
namespace Velmor.Server.Domain;

public enum FightOutcome
{
    Won,
    Lost,
    Drawn,
}

/// <summary>What a client reports of a fight that it has run itself.</summary>
/// <param name="Id">The fight, or <see cref="Fights.Arena"/>.</param>
/// <param name="Amount">How far the player got in it.</param>
public sealed record FightResult(int Id, int Amount, FightOutcome Outcome, int Type);

public static class Fights
{
    /// <summary>Stands for every fight in the arena; none of them is kept by itself.</summary>
    public const int Arena = 10000;

    private const int MostProgress = 100;

    public static void InsertFightResult(Turn turn, FightResult result)
    {
        bool arena = result.Id == Arena;
        if (!arena && !turn.Content.Fights.ContainsKey(result.Id))
            throw new Refusal($"there is no fight {result.Id}");

        if (!arena && result.Outcome == FightOutcome.Won)
            Reach(turn, result.Id, Math.Max(1, result.Amount), result.Type);
        if (arena)
            CountMatch(turn.Player.Statistics, result.Outcome);

        turn.Grant(Counting.AnyFights, 1);
        if (result.Id is >= 9701 and <= 9799)
            turn.Grant(Counting.MonsterFights, 1);
        turn.Grant(Counting.BattlePoints, result.Outcome switch
        {
            FightOutcome.Won => 600,
            FightOutcome.Drawn => 400,
            _ => 200,
        });
    }

    /// <summary>Keeps the best that was ever reached.</summary>
    public static void Reach(Turn turn, int id, int amount, int type)
    {
        if (!Holdings.IsFight(id) || amount is < 0 or > MostProgress)
            throw new Refusal($"fight {id} cannot stand at {amount}");
        var fights = turn.Player.Fights;
        fights[id] = new Fight(Math.Max(amount, fights.GetValueOrDefault(id)?.Amount ?? 0), type);
    }

    private static void CountMatch(Statistics statistics, FightOutcome outcome)
    {
        switch (outcome)
        {
            case FightOutcome.Won:
                statistics.Won++;
                statistics.Points += 25;
                break;
            case FightOutcome.Lost:
                statistics.Lost++;
                statistics.Points = Math.Max(0, statistics.Points - 15);
                break;
            default:
                statistics.Drawn++;
                break;
        }
    }
}
