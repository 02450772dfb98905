using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Shows where a place of the game is: something on the island, and what to press there.</summary>
/// <param name="place">Tag of the place; nothing for what the home screen leads to.</param>
/// <param name="presses">Names of the buttons that follow.</param>
internal sealed class PlaceRoutine(string? place, params string[] presses) : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (place is not null)
        {
            var there = Tap(place).ToArray();
            if (there.Length == 0)
                yield break;
            yield return there[0];
        }
        foreach (string name in presses)
            yield return Press(name);
    }
}
