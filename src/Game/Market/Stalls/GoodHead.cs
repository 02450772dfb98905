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
                new Label(Owned(good), Theme.Small with { Size = 14 }),
                new Label(Vars.read_lok("market_unresearched"), Theme.Small with { Size = 14, Color = Theme.Missing })
                {
                    Active = UnitController.IsLocked(good),
                },
            },
        });
    }

    /// <summary>What has just been bought is still aboard, and not forgotten.</summary>
    private static string Owned(int good)
    {
        int aboard = ShipHandler.Own?.Items.Where(item => item.id == good).Sum(static item => item.amount) ?? 0;
        return string.Format(Vars.read_lok(aboard > 0 ? "market_yours_aboard" : "market_yours"), MarketNew.StockOf(good).Grouped(), aboard.Grouped());
    }
}
