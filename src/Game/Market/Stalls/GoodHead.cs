using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>What a box is about: a good, and how many pieces the player has.</summary>
internal sealed class GoodHead : Row
{
    public GoodHead(int good)
    {
        Gap = 10;
        Add(Tiles.Explained(good, 68));
        Add(new Column
        {
            Grow = 1,
            Gap = 1,
            Children =
            {
                new Label(EntityNames.Of(good), Theme.Heading with { Size = 20 }) { Wraps = true, MaxLines = 2 },
                new Label(string.Format(Vars.read_lok("market_yours"), MarketNew.StockOf(good).Grouped()), Theme.Small with { Size = 14 }),
            },
        });
    }
}
