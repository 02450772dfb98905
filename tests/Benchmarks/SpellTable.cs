using Velmor.Rules;

namespace Velmor.Benchmarks;

/// <summary>Shows what each spell is worth: how many more fights a practised player wins with it than with none.</summary>
internal static class SpellTable
{
    private const int NoSpell = -1;

    /// <summary>Fights met with a deck too low for them, so that a spell can decide.</summary>
    private static readonly (int Fight, double Deck)[] s_closeFights = [(9602, 0.1), (9604, 1.8), (9608, 3.3), (9807, 4.2), (9511, 5.4)];

    public static void Run(string[] options)
    {
        int times = options is [var number, ..] ? int.Parse(number) : 200;
        var content = GameContent.Load(ContentFolder.Path);
        var trial = new FightTrial(content);
        int Wins(int spell) => s_closeFights.Sum(close => trial.Wins(close.Fight, close.Deck, Skill.Practised, times, spell: spell)) / s_closeFights.Length;
        int without = Wins(NoSpell);
        Console.WriteLine($"without a spell: {without} %");
        foreach (var spell in content.Spells.Values)
            Console.WriteLine($"{spell.id} {spell.name,-20} {Wins(spell.id) - without,4:+0;-0;0}");
    }
}
