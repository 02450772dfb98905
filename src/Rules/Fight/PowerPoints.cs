namespace Velmor.Rules.Fight;

/// <summary>The points for medals that a fight brings, however it ends.</summary>
public static class PowerPoints
{
    public const int Won = 600, Drawn = 400, Lost = 200;

    /// <summary>
    /// What ends sooner brings none. In 60,000 tries at each kind of fight, with every card at its best, nobody has won in less than
    /// 17 seconds. "dotnet run -c Release --project tests/Benchmarks shortest" tries to.
    /// </summary>
    public const int ShortestSeconds = 12;

    public static int Of(FightResult result) => result switch
    {
        FightResult.WON => Won,
        FightResult.DRAW => Drawn,
        _ => Lost,
    };

    /// <summary>What one general's first defeat brings at least: it lifts the player over the border of the first medal.</summary>
    public static int PastFirstMedal(int held, IReadOnlyList<int> medalPoints) => Math.Max(Won, medalPoints.FirstOrDefault() + 1 - held);
}
