using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Has something made, as much of it as the quest still wants.</summary>
internal class MakeRoutine : SupplyRoutine
{
    /// <summary>A beginner, who is led without asking, waits so many seconds for the fruit and learns how to take it.</summary>
    private const int ShortWait = 45;

    public override IEnumerable<GuideStep> Steps()
    {
        foreach (var step in Make(Quest.Subject, Math.Max(1, Quest.Needed - Quest.Gained)))
            yield return step;
        if (IsAsked || Maker is not { Work: { Kind: WorkKind.Production, SecondsLeft: < ShortWait } } maker)
            yield break;
        yield return new() { Until = () => maker.Work is null };
        // The button itself comes only when the open window next looks at the clock.
        if (UiRoot.Find(QueueBox.NameOf(maker)) is null)
        {
            foreach (var step in Take(maker))
                yield return step;
            yield break;
        }
        yield return Press("Collect");
        yield return Press("Close");
    }
}
