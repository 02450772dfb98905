using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>Asks whoever is about to spend troops that stand guard: without a word, pirates would find the gap before him.</summary>
public static class GuardQuestion
{
    /// <summary>Goes on at once where every guard can stay.</summary>
    public static async Task Ask(IEnumerable<(int Id, int Amount)> price, Action spend)
    {
        if (await Guards.ArePaidWith(price))
            new ConfirmationPanel(Vars.read_lok("defence_gap"), spend).Open();
        else
            spend();
    }
}
