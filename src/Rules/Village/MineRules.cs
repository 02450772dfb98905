namespace Velmor.Rules.Village;

/// <summary>Three fights below the island are rewarded with a mine each, which stands on an islet of its own.</summary>
public static class MineRules
{
    public const int FirstPlot = 5100;

    private const int LastPlot = 5103;

    public static IReadOnlyList<int> Fights { get; } = [9605, 9610, 9615];

    public static bool IsPlot(int location) => location is >= FirstPlot and <= LastPlot;
}
