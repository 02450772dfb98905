using Velmor.Rules.Entities;

namespace Velmor.Rules.Underground;

/// <summary>A chain of fights below the island. Each win gives up to three stars, and the stars open chests.</summary>
public sealed record UndergroundSeries(int FirstFight, IReadOnlyList<UndergroundChest> Chests)
{
    public const int Length = 15, StarsOfFight = 3, MostStars = Length * StarsOfFight;

    /// <summary>Every fifth opponent is a hard one.</summary>
    private const int Stretch = 5;

    public static UndergroundSeries One { get; } = new(9601,
    [
        new(3480, 15, [(EntityIds.Gold, 2500), (6110, 4), (6005, 5)]),
        new(3481, 30, [(EntityIds.Gold, 3000), (6119, 3), (243, 4)]),
        new(3482, 45, [(EntityIds.Gold, 5000), (3105, 1), (3011, 10)]),
    ]);

    public static UndergroundSeries Two { get; } = new(9801,
    [
        new(3483, 15, [(101, 5), (6110, 7), (6005, 9), (211, 2)]),
        new(3484, 30, [(101, 5), (6110, 7), (6005, 9), (211, 2)]),
        new(3485, 45, [(101, 5), (6110, 7), (6005, 9), (211, 2)]),
    ]);

    public static IReadOnlyList<UndergroundSeries> All { get; } = [One, Two];

    public IEnumerable<int> Fights => Enumerable.Range(FirstFight, Length);

    public static bool IsBoss(int fight) => fight % 100 % Stretch == 0;

    /// <summary>The series and the chest that a token marks as opened.</summary>
    public static (UndergroundSeries Series, UndergroundChest Chest)? OfChest(int token)
    {
        foreach (var series in All)
        {
            if (series.Chests.FirstOrDefault(chest => chest.Token == token) is { } chest)
                return (series, chest);
        }
        return null;
    }

    /// <param name="held">How much the player has of an entity: of a fight, the stars.</param>
    public int CountStars(Func<int, int> held) => Fights.Sum(fight => StarsOf(fight, held));

    public static int StarsOf(int fight, Func<int, int> held) => Math.Clamp(held(fight), 0, StarsOfFight);

    /// <summary>The one after the last victory can be fought, and all before it again.</summary>
    public bool IsOpen(int fight, Func<int, int> held) => fight == FirstFight || held(fight - 1) > 0;
}
