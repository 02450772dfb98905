using Velmor.Fight;
using Velmor.Model;

namespace Velmor.Developer;

/// <summary>What a developer may want to see of fights.</summary>
internal static class FightTools
{
    public static void Offer()
    {
        DeveloperScreen.Add("Fights", "Put one together", static () => new FightEditor().Open());
        DeveloperScreen.Add("Fights", "Tutorial mode on or off", static () =>
        {
            Vars.tutorialMode = !Vars.tutorialMode;
            Findings.Show("Tutorial mode", $"{Vars.tutorialMode}");
        });
        foreach (var (title, begin) in FightLessons.All)
            DeveloperScreen.Add("Lessons in fights", title, begin);
    }
}
