namespace Velmor.Rules.Fight;

/// <summary>The cards of one side: a hand of four, one that waits, and the rule that refills a played slot.</summary>
public sealed class Deck
{
    public const int HandSize = 4;
    public const int NoCard = -1;

    private const int Smallest = 3;
    private const int Largest = 8;
    private const int MostDraws = 101;

    private readonly FightRandom _random;

    private Deck(FightRandom random) => _random = random;

    /// <summary>Every kind of the deck, in random order.</summary>
    public List<int> All { get; } = [];

    /// <summary>The kind in each hand slot.</summary>
    public List<int> Hand { get; } = [];

    /// <summary>The kinds outside the first hand that come up next, in the given order, before the draw is random.</summary>
    public List<int> FirstPass { get; } = [];
    public Dictionary<int, int> Levels { get; } = [];

    /// <summary>The kind that waits; <see cref="NoCard"/> for none.</summary>
    public int Next { get; set; } = NoCard;

    /// <summary>A new deck, or null when the choice makes none.</summary>
    public static Deck? Create(DeckChoice choice, FightRandom random, bool tutorialMode, Action<string> report)
    {
        IReadOnlyList<int> kinds = choice.Kinds, levels = choice.Levels;
        var start = choice.Start;
        if (tutorialMode)
        {
            if (start is not null && kinds.Count < start.Count)
            {
                kinds = start;
                levels = new int[start.Count];
            }
        }
        else if (kinds.Count is < Smallest or > Largest)
        {
            report($"Illegal pAllCardIds count: {kinds.Count}");
            return null;
        }
        else if (levels.Count != kinds.Count)
        {
            report("DIFFERING CARD AND LEVEL LIST LENGTHS; FUNCTION WILL NOT PROCEED");
            return null;
        }

        var hand = (start ?? [.. kinds.Take(HandSize)]).ToList();
        var deck = new Deck(random);
        foreach (var (kind, level) in (tutorialMode ? hand : kinds).Zip(levels))
            deck.Levels.TryAdd(kind, level);
        deck.All.AddRange(kinds);
        random.Shuffle(deck.All);

        if (tutorialMode)
        {
            if (hand.Count > HandSize)
                hand.RemoveAt(hand.Count - 1);
            kinds = hand;
        }
        else
        {
            if (hand.Except(kinds).Any())
                report("pStartingCardIds not a subset of pAllCardIds");
            if (start is not null && hand.Count != HandSize)
                report($"Starting Cards parameter wrong length: {hand.Count}");
        }
        deck.Hand.AddRange(hand);
        deck.FirstPass.AddRange(kinds.Where(kind => !hand.Contains(kind)));
        if (kinds.Count > HandSize && deck.FirstPass.Count > 0)
        {
            // The last of the remaining kinds never opens a large deck.
            deck.Next = kinds.Count == HandSize + 1
                ? deck.FirstPass[0]
                : deck.FirstPass[random.Below(deck.FirstPass.Count - 1)];
            deck.FirstPass.Remove(deck.Next);
        }
        return deck;
    }

    /// <summary>Refills the slot of a played card.</summary>
    public void Played(int slot)
    {
        int played = Hand[slot];
        if (All.Count <= HandSize)
        {
            Next = played;
            return;
        }
        Hand[slot] = Next;
        if (All.Count == HandSize + 1)
        {
            Next = played;
        }
        else if (FirstPass.Count > 0)
        {
            Next = FirstPass[0];
            FirstPass.RemoveAt(0);
        }
        else
        {
            Next = DrawOutsideHand();
        }
    }

    private int DrawOutsideHand()
    {
        int drawn = NoCard;
        for (int draw = 0; draw < MostDraws; draw++)
        {
            drawn = All[_random.Below(All.Count)];
            if (!Hand.Contains(drawn))
                break;
        }
        return drawn;
    }
}
