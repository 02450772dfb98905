using System.Numerics;

namespace Velmor.Rules.LaneFight;

/// <summary>What belongs to one of the two who fight.</summary>
public sealed class LaneSide
{
    public const int Cards = 8;
    public const int Spells = 2;

    /// <summary>A deck of whatever somebody knows: with too few kinds, it begins anew with the first.</summary>
    public static int[] Fill(IReadOnlyList<int> kinds) =>
        kinds.Count == 0 ? [] : [.. Enumerable.Range(0, Cards).Select(card => kinds[card % kinds.Count])];

    internal LaneSide(int number, BaseGate gate) => (Number, Gate) = (number, gate);

    public int Number { get; }

    public BaseGate Gate { get; }

    /// <summary>The unit kind of each card, 0 for none.</summary>
    public int[] Deck { get; } = new int[Cards];

    public int[] SpellKinds { get; } = new int[Spells];

    /// <summary>Those on the field, in the order in which they came.</summary>
    public List<UnitObject> Units { get; } = [];

    public int Energy { get; internal set; }

    /// <summary>Holds the spot in the middle: its energy never falls to nothing.</summary>
    public bool HasBoost { get; internal set; }

    /// <summary>To the other side's gate.</summary>
    public float DamageDealt { get; internal set; }

    /// <summary>Each card is played once in a fight.</summary>
    internal bool[] Played { get; } = new bool[Cards];

    internal bool IsReady { get; set; }

    /// <summary>Towards the other side.</summary>
    internal Vector2 Forward => new(Number == 0 ? 1 : -1, 0);
}
