using Velmor.Rules;
using Velmor.Rules.Fight;

namespace Velmor.Benchmarks;

/// <summary>Shows how often pirates are beaten by those whom they visit. An average player should win two of three.</summary>
internal static class PirateTable
{
    public static void Run(string[] options)
    {
        int times = options is [var number, ..] ? int.Parse(number) : 400;
        var trial = new FightTrial(GameContent.Load(ContentFolder.Path));
        Console.WriteLine("player level  deck  practised  average  random");
        foreach (var (level, deck) in Stage.DecksOfLevels)
        {
            int Wins(Skill skill) => trial.Wins(FightIds.Pirates, deck, skill, times, level);
            Console.WriteLine($"{level,12}  {deck,4:0.0}  {Wins(Skill.Practised),9}  {Wins(Skill.Average),7}  {Wins(Skill.Random),6}");
        }
    }
}
