using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Island;

/// <summary>Pages that other parts of the game add to the window of a building.</summary>
public sealed class BuildingPages
{
    private readonly List<Page> _pages = [];

    /// <param name="title">Key of the text on its tab.</param>
    /// <param name="isOpen">Whether the player has come that far.</param>
    /// <param name="name">By which a guide finds its tab.</param>
    public void Add(int building, string name, string title, string icon, Func<bool> isOpen, Func<Widget> create) =>
        _pages.Add(new(building, name, title, icon, isOpen, create));

    internal void AddTo(Tabs tabs, int building)
    {
        foreach (var page in _pages.Where(page => page.Building == building && page.IsOpen()))
            tabs.Add(Vars.read_lok(page.Title), page.Icon, page.Create(), page.Name);
    }

    private sealed record Page(int Building, string Name, string Title, string Icon, Func<bool> IsOpen, Func<Widget> Create);
}
