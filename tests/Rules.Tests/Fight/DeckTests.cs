/*
 * Pins down how Deck.Create deals a hand and how Played brings up the next card. Make builds decks
 * of the kinds 1 to count, so an expected hand reads as plain small numbers. A played slot takes
 * the kind in Next, and the tests follow both values from play to play. Sizes that make no deck
 * must return null and log one line.
 */
using Velmor.Rules.Fight;

namespace Velmor.Rules.Tests.Fight;

public class DeckTests
{
    private static Deck? Make(int count, bool tutorial = false, int[]? start = null, ulong seed = 1, List<string>? log = null) =>
        Deck.Create(new([.. Enumerable.Range(1, count)], new int[count], start), new(seed), tutorial, text => log?.Add(text));

    [Fact]
    public void Large_deck_passes_through_all_kinds_before_it_draws()
    {
        // Collects the first Next of each seed. Over 60 seeds it must be 5, 6 and 7, but never 8.
        HashSet<int> openers = [];
        for (ulong seed = 0; seed < 60; seed++)
        {
            var deck = Make(8, seed: seed)!;
            Assert.Equal([1, 2, 3, 4], deck.Hand);
            openers.Add(deck.Next);
            int opener = deck.Next;
            List<int> passed = [];
            for (int play = 0; play < 3; play++)
            {
                deck.Played(0);
                passed.Add(deck.Next);
            }
            // The waiting kinds come up in rising order without the opener: after 6 follow 5, 7
            // and 8.
            Assert.Equal(new[] { 5, 6, 7, 8 }.Where(kind => kind != opener), passed);
            for (int play = 0; play < 20; play++)
            {
                deck.Played(play % 4);
                Assert.DoesNotContain(deck.Next, deck.Hand);
            }
        }
        Assert.Equal([5, 6, 7], openers.Order());
    }

    [Fact]
    public void Five_cards_cycle_and_four_return()
    {
        var five = Make(5)!;
        five.Played(1);
        // Slot 1 held kind 2, took the waiting 5, and 2 now waits. Playing the slot again swaps
        // them back.
        Assert.Equal(([1, 5, 3, 4], 2), (five.Hand, five.Next), new HandComparer());
        five.Played(1);
        Assert.Equal(([1, 2, 3, 4], 5), (five.Hand, five.Next), new HandComparer());

        var four = Make(4)!;
        Assert.Equal(Deck.NoCard, four.Next);
        four.Played(2);
        // With four kinds nothing waits at first. The played 3 stays in its slot and also becomes
        // Next.
        Assert.Equal(([1, 2, 3, 4], 3), (four.Hand, four.Next), new HandComparer());
    }

    [Theory]
    [InlineData(2)]
    [InlineData(9)]
    public void Other_sizes_make_no_deck(int count)
    {
        List<string> log = [];
        Assert.Null(Make(count, log: log));
        Assert.Equal([$"Illegal pAllCardIds count: {count}"], log);
    }

    [Fact]
    public void Tutorials_deal_their_own_cards()
    {
        // Two kinds make no ordinary deck, but a tutorial takes its hand from start.
        var deck = Make(2, tutorial: true, start: [6101, 6114, 6122])!;
        Assert.Equal([6101, 6114, 6122], deck.Hand);
        Assert.Equal(Deck.NoCard, deck.Next);
        Assert.All(deck.Hand, kind => Assert.Equal(0, deck.Levels[kind]));
    }

    private sealed class HandComparer : IEqualityComparer<(List<int> Hand, int Next)>
    {
        /// <summary>
        /// A tuple would compare its lists by reference, so the cards are compared one by one here.
        /// </summary>
        public bool Equals((List<int> Hand, int Next) a, (List<int> Hand, int Next) b) => a.Next == b.Next && a.Hand.SequenceEqual(b.Hand);

        public int GetHashCode((List<int> Hand, int Next) deck) => deck.Next;
    }
}
