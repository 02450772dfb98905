using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Buys the key to an area under clouds.</summary>
internal sealed class KeyRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (IslandTargets.Area(Quest.Subject) is not { } area)
            yield break;
        foreach (var step in SaveUp(PriceOf(Quest.Subject)))
            yield return step;
        if (Poverty(Quest.Subject) is { } poor)
            yield return poor;
        yield return area;
        yield return Press("Buy key");
    }

    /// <summary>Nobody is led to a key before he can pay for it.</summary>
    public static GuideStep? Poverty(int key) => Refusal.UnlessGold(PriceOf(key)) is { } refusal ? new() { Refusal = refusal } : null;

    private static int PriceOf(int key) => ItemHelper.GetItemById(key)?.price ?? 0;
}
