using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Market;

/// <summary>Wares with their prices, and below them the one that the player trades in.</summary>
internal sealed class WaresPage : Column
{
    private readonly GoodsShelf _shelf;
    private readonly Column _bar = new();
    private readonly Label _nothing;
    private readonly Func<int, int, int, TradeBar> _describe;
    private (int Id, int Amount, int Price)[] _wares = [];

    /// <param name="nothing">Key of the text that shows while there is nothing.</param>
    /// <param name="describe">The bar for a ware, its amount and price.</param>
    public WaresPage(string nothing, Func<int, int, int, TradeBar> describe)
    {
        _describe = describe;
        Gap = 10;
        _shelf = new(columns: 8, tileSize: 84) { Pressed = Choose };
        _nothing = new Label(Vars.read_lok(nothing), Theme.Body with { Size = 18 })
        {
            Wraps = true,
            TextAlign = Align.Center,
            Margin = (60, 70, 60, 0),
            Active = false,
        };
        Add(_nothing);
        Add(_shelf);
        Add(_bar);
    }

    public void Fill(IEnumerable<(int Id, int Amount, int Price)> wares)
    {
        _wares = [.. wares];
        _shelf.Fill(_wares);
        _nothing.Active = _wares.Length == 0;
        _shelf.Active = _bar.Active = _wares.Length > 0;
        if (_wares.Length > 0)
            Choose(_wares.Any(ware => ware.Id == _shelf.Chosen) ? _shelf.Chosen : _wares[0].Id);
    }

    private void Choose(int id)
    {
        _shelf.Chosen = id;
        var (_, amount, price) = _wares.First(ware => ware.Id == id);
        _bar.DestroyChildren();
        _bar.Add(_describe(id, amount, price));
    }
}
