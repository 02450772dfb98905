using Velmor.Fight;

namespace Velmor.Developer;

/// <summary>What a developer may want to see of fights.</summary>
internal static class FightTools
{
    public static void Offer()
    {
        foreach (var (title, begin) in FightLessons.All)
            DeveloperScreen.Add("Lessons in fights", title, begin);
    }
}
