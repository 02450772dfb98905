/*
 * Shows a grid of find tiles beside the details of the chosen one. The constructor builds the
 * tiles from the player's data and then calls Choose, which marks one tile and points the labels,
 * the chart and the button at that kind. A tap on a tile goes through Choose as well, and then
 * raises PlacesShown.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>Every piece of cutlery there is, how many the player has, and an old chart that leads to where more can be had.</summary>
internal sealed class FindsPage : Row
{
    private const int Last = 416;

    private readonly Dictionary<int, ItemTile> _tiles = [];
    private readonly SeaChart _chart = new() { Name = "Chart", Solid = true, Grow = 1, AlignX = Align.Stretch };
    private readonly Label _name = new("", Theme.Heading with { Size = 23 }) { TextAlign = Align.Center };
    private readonly Label _held = new("", Theme.Body with { Size = 16 }) { TextAlign = Align.Center };
    private readonly Button _more = new(Vars.read_lok("treasures_more"), ButtonKind.Lead) { Name = "More", AlignX = Align.Center, Sound = null };

    /// <summary>
    /// A static event keeps its listeners alive, so they are dropped when the game loop resets.
    /// </summary>
    static FindsPage() => GameLoop.OnReset(() => PlacesShown = null);

    public FindsPage()
    {
        Gap = 18;
        var glass = new Grid(4) { Gap = 12, AlignY = Align.Center };
        foreach (int kind in Kinds)
        {
            int held = PlayerData.GetValueForID(kind);
            // A kind the player has none of gets no count and half opacity, but can still be
            // chosen.
            var tile = Tiles.Of(kind, 94);
            (tile.Name, tile.Count, tile.Opacity, tile.Tip) =
                (kind == EntityIds.FirstFind ? "Item info" : $"Find {kind}", held > 0 ? $"x{held.Grouped()}" : "", held > 0 ? 1 : 0.5f, EntityNames.Of(kind));
            // PlacesShown is raised here and not in Choose, so the choice made on opening does not
            // count as the player asking.
            tile.Clicked = () =>
            {
                UiRoot.Sound?.Invoke("defaultclick");
                Choose(kind);
                PlacesShown?.Invoke();
            };
            glass.Add(_tiles[kind] = tile);
        }
        Add(glass);
        var tale = new Label(Vars.read_lok("treasures_chart"), Theme.Small with { Size = 14.5f }) { Wraps = true, TextAlign = Align.Center };
        Add(new Column { Grow = 1, AlignY = Align.Stretch, Gap = 6, Children = { _name, _held, _chart, tale, _more } });
        // Starts with the first kind held, or the very first if there is none. The tiles must be
        // in _tiles by now, as Choose goes through them to set the selection.
        Choose(Kinds.FirstOrDefault(static kind => PlayerData.GetValueForID(kind) > 0, EntityIds.FirstFind));
    }

    /// <summary>The player has asked where something is found.</summary>
    public static event Action? PlacesShown;

    /// <summary>
    /// Both ends are included, hence the + 1.
    /// </summary>
    public static IEnumerable<int> Kinds => Enumerable.Range(EntityIds.FirstFind, Last - EntityIds.FirstFind + 1);

    private void Choose(int kind)
    {
        int held = PlayerData.GetValueForID(kind);
        foreach (var (id, tile) in _tiles)
            tile.IsSelected = id == kind;
        _name.Text = EntityNames.Of(kind);
        _held.Text = held > 0 ? string.Format(Vars.read_lok("treasures_held"), held.Grouped()) : Vars.read_lok("treasures_never");
        _chart.Show(Connections.PlacesOf(kind));
        _chart.Clicked = () => Ways.Show(kind);
        _more.Clicked = () => Tiles.Explain(kind);
    }
}
