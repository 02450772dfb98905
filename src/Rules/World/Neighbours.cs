namespace Velmor.Rules.World;

/// <summary>Somebody whom the computer plays, for those who have nobody else to invite.</summary>
/// <param name="Id">As a player's; no player ever gets one so high.</param>
/// <param name="Code">The friend code. It has a letter that no player's has.</param>
/// <param name="Avatar">The picture of his face.</param>
/// <param name="Units">What he fights with.</param>
public sealed record Neighbour(int Id, string Code, string Name, int Avatar, int[] Units)
{
    /// <summary>From 1; his texts are numbered so.</summary>
    public int Number => Id - Neighbours.FirstId + 1;
}

/// <summary>The simulated neighbours.</summary>
public static class Neighbours
{
    public const int FirstId = 900_000_001;

    public static IReadOnlyList<Neighbour> All { get; } =
    [
        new(FirstId, "T0MAT0ES", "Aunt Tomato", 3506, [6101, 6104, 6110, 6105, 6114]),
        new(FirstId + 1, "LEFT0VER", "Captain Leftover", 3503, [6101, 6102, 6104, 6122, 6110]),
        new(FirstId + 2, "SN0WBALL", "Professor Frosting", 3505, [6105, 6114, 6104, 6122, 6102]),
        new(FirstId + 3, "0LIVEOIL", "Nana Nutmeg", 3508, [6110, 6122, 6101, 6105, 6102]),
    ];

    public static Neighbour? Of(int id) => All.FirstOrDefault(neighbour => neighbour.Id == id);

    public static Neighbour? Of(string code) => All.FirstOrDefault(neighbour => neighbour.Code == code);
}
