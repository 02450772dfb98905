using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Market;

/// <summary>Goods of which one can be chosen.</summary>
internal sealed class GoodsShelf : ScrollView
{
    private readonly Grid _tiles;
    private readonly float _tileSize;

    /// <summary>Goods in the order in which they lie. A place stays empty when its good is gone: nobody presses what slips below the pointer.</summary>
    private readonly List<int> _places = [];

    public GoodsShelf(int columns, float tileSize)
    {
        (_tiles, _tileSize) = (new(columns) { Gap = 12 }, tileSize);
        (Grow, Padding) = (1, (8, 8, 16, 4));
        Add(_tiles);
    }

    /// <summary>0: none.</summary>
    public int Chosen
    {
        get;
        set
        {
            field = value;
            MarkChosen();
        }
    }

    public Action<int>? Pressed { get; init; }

    /// <summary>Writes the goods anew; what was chosen stays so as long as it is there.</summary>
    /// <param name="goods">With what a piece costs, where that is worth telling.</param>
    public void Fill(IEnumerable<(int Id, int Amount, int Price)> goods)
    {
        _tiles.DestroyChildren();
        var known = goods.ToDictionary(static good => good.Id);
        _places.AddRange(known.Keys.Except(_places).ToArray());
        while (_places is [.., var last] && !known.ContainsKey(last))
            _places.RemoveAt(_places.Count - 1);
        foreach (int place in _places)
        {
            if (!known.TryGetValue(place, out var good))
            {
                _tiles.Add(new Overlay { Name = "Empty place", Width = _tileSize, Height = _tileSize });
                continue;
            }
            var (id, amount, price) = good;
            var tile = Tiles.Of(id, _tileSize);
            (tile.Name, tile.Count, tile.Tip, tile.Clicked) = ($"Ware {id}", amount.Grouped(), EntityNames.Of(id), () => Pressed?.Invoke(id));
            _tiles.Add(price == 0 ? tile : new Column { Gap = 2, Children = { tile, PriceOf(price) } });
        }
        MarkChosen();
    }

    private void MarkChosen()
    {
        foreach (var tile in _tiles.SelfAndDescendants().OfType<ItemTile>())
            tile.IsSelected = tile.Icon == $"{Chosen}";
    }

    private static Row PriceOf(int price) => new()
    {
        Gap = 2,
        Pack = Align.Center,
        Children = { new Icon($"{EntityIds.Gold}", 22), new Label(price.Grouped(), Theme.Heading with { Size = 15 }) { AlignY = Align.Center } },
    };
}
