using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Enters an underground and chooses the fight that is asked for.</summary>
internal sealed class UndergroundRoutine(string entrance) : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps() => new PlaceRoutine(entrance, GuideNames.Fight(Quest.Subject), "Fight") { Quest = Quest, IsAsked = IsAsked }.Steps();
}
