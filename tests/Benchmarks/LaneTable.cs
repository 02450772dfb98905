/*
 * Tries each lane deck in four styles of play and prints average share won, length and idle time.
 * Run builds a row by passing every style to the same LaneTrial, as often as the first option says
 * or 300 times.
 */
using System.Globalization;
using Velmor.Rules;

namespace Velmor.Benchmarks;

/// <summary>Shows how often fights in lanes are won against the computer, and how long nothing is left to do in them.</summary>
internal static class LaneTable
{
    public static void Run(string[] options)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        int times = options is [var number, ..] ? int.Parse(number) : 300;
        var trial = new LaneTrial(GameContent.Load(ContentFolder.Path));
        Console.WriteLine("wins in per cent, seconds, of these without cards and troops");
        Console.WriteLine("                leads his troops    now and then        only drops cards    now and then, soup before cards");
        foreach (var deck in LaneDeck.All)
        {
            // Each pair is how much the player leads his troops and whether he cooks first. Their
            // order must match the headings above, which are plain text.
            var styles = new[] { (1, false), (LaneTrial.Average, false), (0, false), (LaneTrial.Average, true) };
            Console.WriteLine($"{deck.Name,-16}" + string.Concat(styles.Select(style =>
            {
                var (leads, isCook) = style;
                var outcomes = trial.Try(deck, leads, times, isCook);
                return $"{100 * outcomes.Average(outcome => outcome.Share),3:0}%  {outcomes.Average(outcome => outcome.Seconds),3:0} s  "
                    + $"{outcomes.Average(outcome => outcome.Idle),3:0} s    ";
            })));
        }
    }
}
