/*
 * Plays the authored stages with three grades of skill and prints the wins beside the wanted ones,
 * with a verdict on stages that miss them. Run takes the number of trials first and fight ids
 * after it; without ids every stage is played.
 */
using Velmor.Rules;

namespace Velmor.Benchmarks;

/// <summary>Shows how often each authored fight is won by those who meet it, beside what is wanted.</summary>
internal static class FightTable
{
    private const int Tolerance = 20;

    public static void Run(string[] options)
    {
        int times = options is [var number, ..] ? int.Parse(number) : 200;
        int[] fights = [.. options.Skip(1).Select(int.Parse)];
        var trial = new FightTrial(GameContent.Load(ContentFolder.Path));
        Console.WriteLine("fight  deck  practised  average  random  (wanted)");
        foreach (var stage in Stage.All.Where(stage => fights.Length == 0 || fights.Contains(stage.Fight)))
        {
            int Wins(Skill skill) => trial.Wins(stage.Fight, stage.Deck, skill, times);
            var (practised, average, random) = (Wins(Skill.Practised), Wins(Skill.Average), Wins(Skill.Random));
            // The wall is tested first and hides the other verdict. With 50 wanted on average, 70
            // still passes and 71 is off.
            string verdict = practised < 75 ? "  a wall"
                : Math.Abs(average - stage.Wanted.Average) > Tolerance || Math.Abs(random - stage.Wanted.Random) > Tolerance ? "  off"
                : "";
            Console.WriteLine(
                $"{stage.Fight,5}  {stage.Deck,4:0.0}  {practised,9}  {average,7}  {random,6}  "
                + $"({stage.Wanted.Practised}/{stage.Wanted.Average}/{stage.Wanted.Random}){verdict}");
        }
    }
}
