using Velmor.Rules;

namespace Velmor.Benchmarks;

/// <summary>Shows how often each authored fight is won by those who meet it, beside what is wanted.</summary>
internal static class FightTable
{
    public static void Run(string[] options)
    {
        int times = options is [var number, ..] ? int.Parse(number) : 200;
        var trial = new FightTrial(GameContent.Load(ContentFolder.Path));
        Console.WriteLine("fight  deck  practised  average  random  (wanted)");
        foreach (var stage in Stage.All)
        {
            int Wins(Skill skill) => trial.Wins(stage.Fight, stage.Deck, skill, times);
            var (practised, average) = (Wins(Skill.Practised), Wins(Skill.Average));
            string verdict = practised < 75 ? "  a wall" : Math.Abs(average - stage.Wanted.Average) > 20 ? "  off" : "";
            Console.WriteLine(
                $"{stage.Fight,5}  {stage.Deck,4:0.0}  {practised,9}  {average,7}  {Wins(Skill.Random),6}  "
                + $"({stage.Wanted.Practised}/{stage.Wanted.Average}/{stage.Wanted.Random}){verdict}");
        }
    }
}
