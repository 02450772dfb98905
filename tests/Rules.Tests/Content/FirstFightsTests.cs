using Velmor.Players;

namespace Velmor.Rules.Tests.Content;

/// <summary>Whoever thinks wins the first fights; whoever never looks pays for it. The benchmark "first-fights" shows more.</summary>
public class FirstFightsTests(ITestOutputHelper output)
{
    private const int Times = 20;

    [Fact]
    public void The_first_fights_ask_for_a_look_at_the_field()
    {
        var trial = new FightTrial(ContentFolder.Game);
        var table = FirstFight.All.Select(fight => (
            Fight: fight,
            Blind: new Hand([.. trial.Try(fight, Skill.Blind, Times), .. trial.Try(fight, Skill.BlindApart, Times)]),
            Thoughtful: new Hand(trial.Try(fight, Skill.Thoughtful, Times)))).ToList();
        foreach (var row in table)
            output.WriteLine($"{row.Fight.Name,-16} blind {row.Blind}  thoughtful {row.Thoughtful}");

        Assert.All(table, row => Assert.InRange(row.Thoughtful.Wins, 0.9, 1));
        // Spice Meadow can be won by anybody.
        Assert.InRange(table[0].Blind.Wins, 0.85, 1);
        // From the first general on, every third fight is lost. So few fights stray from that, most of all where the opponent is drawn.
        Assert.InRange(table.Skip(1).Average(row => row.Blind.Wins), 0.57, 0.75);
        Assert.All(table.Skip(1), row => Assert.InRange(row.Blind.Wins, 0.4, 0.85));
        // Opponents that the player's level draws rarely come through to the gate unless they win.
        Assert.All(table.Where(row => row.Fight.IsAuthored), row =>
        {
            Assert.InRange(row.Blind.Untouched, 0, 0.5);
            Assert.InRange(row.Thoughtful.Untouched, 0.4, 1);
        });
    }

    /// <summary>In lanes the computer brings what the player has, and is slower at first. The benchmark "lanes" shows more.</summary>
    [Fact]
    public void In_lanes_most_fights_are_won_by_whoever_does_as_the_general_says()
    {
        var trial = new LaneTrial(ContentFolder.Game);
        foreach (var deck in LaneDeck.All)
        {
            var (leads, average, cardsOnly, soupFirst) =
                (Wins(deck, 1), Wins(deck, LaneTrial.Average), Wins(deck, 0), Wins(deck, LaneTrial.Average, isCook: true));
            output.WriteLine($"{deck.Name,-16} {leads:P0}, with few orders {average:P0}, without {cardsOnly:P0}, with soup before cards {soupFirst:P0}");
            Assert.InRange(leads, 0.55, 0.9);
            Assert.True(leads > cardsOnly + 0.05);
            Assert.True(average > soupFirst + 0.2);
        }

        double Wins(LaneDeck deck, float leads, bool isCook = false) => trial.Try(deck, leads, 40, isCook).Average(static outcome => outcome.Share);
    }

    /// <summary>How a hand fared: the share of fights that it won, and of these, how many left its gate whole.</summary>
    private sealed class Hand(Outcome[] outcomes)
    {
        public double Wins { get; } = outcomes.Average(outcome => outcome.IsWon ? 1 : 0);

        public double Untouched { get; } = outcomes.Where(outcome => outcome.IsWon).Select(outcome => outcome.Gate >= 1 ? 1.0 : 0).DefaultIfEmpty().Average();

        public override string ToString() => $"wins {Wins:P0}, {Untouched:P0} of them with a whole gate, {outcomes.Average(outcome => outcome.Seconds):0} s";
    }
}
