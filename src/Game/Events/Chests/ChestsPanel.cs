using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Events;

/// <summary>The kinds of lunchboxes that the player has or can win, the ones to open in full colour.</summary>
public sealed class ChestsPanel : Panel
{
    private readonly ChestsPanelElements[] _chests;

    public ChestsPanel(IslandChests chests) : base(Vars.read_lok("chests_title"))
    {
        Width = 760;
        var kinds = IslandChests.Kinds.Where(static kind => PlayerData.GetValueForID(kind) > 0 || IslandChests.SourceOf(kind) is not null);
        _chests = [.. kinds.Select(kind => new ChestsPanelElements(kind, () => chests.Open(kind).LogFailure()))];
        // Four in rows of three leave one over.
        var grid = new Grid(_chests.Length == 4 ? 2 : 3) { Gap = 12 };
        foreach (var chest in _chests)
            grid.Add(chest);
        Add(grid);
        Add(new Ticker(Refresh));
        Refresh();
    }

    private void Refresh()
    {
        foreach (var chest in _chests)
            chest.CheckAmount();
        var first = _chests.FirstOrDefault(static chest => chest.chestAmount > 0);
        foreach (var chest in _chests)
            chest.Name = chest == first ? "First chest" : $"Chest {chest.chestKey}";
    }
}
