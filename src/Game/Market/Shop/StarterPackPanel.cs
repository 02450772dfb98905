using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Records;
using Velmor.Ui;

namespace Velmor.Market;

/// <summary>Offers the starter pack when a beginner has come far enough to need it.</summary>
public sealed class StarterPackPanel : Panel
{
    public StarterPackPanel(ShopOfferState pack) : base(Vars.read_lok("shop_starter_title"))
    {
        Width = 600;
        Add(new Row
        {
            Gap = 18,
            Children =
            {
                new Column
                {
                    Grow = 1,
                    Gap = 14,
                    AlignY = Align.Center,
                    Children =
                    {
                        Speaker.Of(Character.Lucy).Figure(190),
                        new Label(Vars.read_lok("shop_starter_text"), Theme.Body with { Size = 17 }) { Wraps = true, TextAlign = Align.Center },
                        new Button(Vars.read_lok("btnLater"), ButtonKind.Quiet) { AlignX = Align.Center, MinWidth = 150, Clicked = Close },
                    },
                },
                new ShopCard(pack) { Taken = Close },
            },
        });
    }
}
