using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Has something made for rubies.</summary>
internal sealed class MakeAtOnceRoutine : MakeRoutine
{
    public override IEnumerable<GuideStep> Steps() => Make(Quest.Subject, 1, "Produce at once");
}
