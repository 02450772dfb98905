/*
 * Plays each of the first fights with four skills and prints a row per fight, a column group per
 * skill. One FightTrial serves all of them, and the header's order of skills is that of the array
 * the rows are built from.
 */
using System.Globalization;
using Velmor.Rules;

namespace Velmor.Benchmarks;

/// <summary>Shows what the first fights after the lessons ask for: whoever never looks should lose some of them, who thinks hardly any.</summary>
internal static class FirstFights
{
    public static void Run(string[] options)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        int times = options is [var number, ..] ? int.Parse(number) : 200;
        var trial = new FightTrial(GameContent.Load(ContentFolder.Path));
        Skill[] skills = [Skill.Blind, Skill.BlindApart, Skill.Thoughtful, Skill.Average];
        Console.WriteLine("wins in per cent, wins with an untouched gate, what is left of the gate after a win, seconds");
        Console.WriteLine(new string(' ', 16) + string.Concat(skills.Select(skill => $"{skill,-21}")));
        foreach (var fight in FirstFight.All)
        {
            Console.WriteLine($"{fight.Name,-16}" + string.Concat(skills.Select(skill =>
            {
                var outcomes = trial.Try(fight, skill, times);
                var wins = outcomes.Where(outcome => outcome.IsWon).ToArray();
                // Untouched gates are a share of the wins, not of all trials: 150 wins in 200, 30
                // of them untouched, print 75 and 20. Without a win, Max and DefaultIfEmpty turn
                // both gate figures into 0.
                return $"{100 * wins.Length / times,3} {100 * wins.Count(win => win.Gate >= 1) / Math.Max(1, wins.Length),3}% "
                    + $"{100 * wins.Select(win => win.Gate).DefaultIfEmpty().Average(),3:0}% {outcomes.Average(outcome => outcome.Seconds),3:0} s   ";
            })));
        }
    }
}
