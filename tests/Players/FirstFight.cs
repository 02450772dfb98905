using Velmor.Rules.Fight;
using Velmor.Rules.World;

namespace Velmor.Players;

/// <summary>One of the first fights after the lessons, as the simulated player of the first day meets it.</summary>
/// <param name="Name">What it is called.</param>
/// <param name="Fights">Its id, or those that may be drawn.</param>
/// <param name="PlayerLevel">It sets the opponent where nobody authored one.</param>
/// <param name="Deck">The cards in the order of the garrison, with their levels, counted from 0.</param>
public sealed record FirstFight(string Name, IReadOnlyList<int> Fights, int PlayerLevel, IReadOnlyList<(int Kind, int Level)> Deck)
{
    private static readonly (int Kind, int Level)[] s_start = [(6101, 2), (6104, 1), (6110, 1), (6114, 1), (6122, 1)],
        s_evening = [(6101, 2), (6104, 2), (6110, 2), (6114, 2), (6122, 1)],
        s_secondDay = [(6101, 5), (6104, 4), (6121, 4), (6105, 2), (6110, 2), (6114, 2), (6122, 2), (6102, 1)];

    public static IReadOnlyList<FirstFight> All { get; } =
    [
        new("Spice Meadow", [FightIds.MeadowFight], 1, s_start),
        new("first general", [FightIds.FirstGeneral], 2, s_start),
        new("quick battle", [0], 2, s_start),
        new("second general", [FightIds.SecondGeneral], 2, s_evening),
        new("Cauldron Coast", [9503], 2, s_evening),
        new("pirates", [FightIds.Pirates], 3, s_evening),
        new("ship", [FightIds.Ship], 3, s_evening),
        new("map island", [.. EnemyLoot.FightsOf(0)], 3, s_evening),
        new("first cellar", [9601], 5, s_secondDay),
        new("second cellar", [9602], 5, s_secondDay),
    ];

    /// <summary>Whether the fight's definition says how its opponent plays, not the player's level.</summary>
    public bool IsAuthored => Fights[0] >= FightIds.FirstGeneral;
}
