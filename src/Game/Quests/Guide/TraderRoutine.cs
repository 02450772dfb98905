using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Leads to a merchant, who is not always there.</summary>
internal sealed class TraderRoutine(string trader, params string[] presses) : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (!Tap(trader).Any())
            Explain("error_missing_trader");
        return new PlaceRoutine(trader, presses) { Quest = Quest }.Steps();
    }
}
