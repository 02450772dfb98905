using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>Asks whoever is about to spend troops that stand guard: without a word, pirates would find the gap before him.</summary>
public static class GuardQuestion
{
    /// <param name="question">What is asked in any case; without it, the troops go at once where every guard can stay.</param>
    /// <param name="gap">The text that says so.</param>
    public static async Task Ask(IEnumerable<(int Id, int Amount)> price, Action spend, string question = "", string gap = "defence_gap")
    {
        var window = Modals.Top;
        if (await Guards.ArePaidWith(price))
            question = $"{question} {Vars.read_lok(gap)}".TrimStart();
        if (question.Length == 0)
            spend();
        // Whoever has left the window meanwhile may be in the middle of a battle, and whoever presses twice is asked once.
        else if (Modals.Top == window)
            new ConfirmationPanel(question, spend).Open();
    }
}
