using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Events;

/// <summary>All kinds of lunchboxes, the ones to open in full colour.</summary>
public sealed class ChestsPanel : Panel
{
    private readonly ChestsPanelElements[] _chests;

    public ChestsPanel() : base(Vars.read_lok("chests_title"))
    {
        Width = 760;
        _chests = [.. IslandChests.Kinds.Select(kind => new ChestsPanelElements(kind, () => IslandChests.Open(kind).LogFailure()))];
        var grid = new Grid(3) { Gap = 12 };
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
