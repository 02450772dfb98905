using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Market;

/// <summary>Where rubies come from, as nobody can buy them.</summary>
internal sealed class RubySources : Column
{
    public RubySources()
    {
        Gap = 12;
        Add(new Label(Vars.read_lok("shop_rubies_hint"), Theme.Heading with { Size = 18 }) { Wraps = true, TextAlign = Align.Center, Margin = (30, 6) });
        foreach (var (picture, text) in new[]
        {
            (Pictures.KeyOf(Character.Lucy), "shop_from_quests"), ("Swords", "shop_from_fights"),
            ("Chest", "shop_from_presents"), ("Clock", "shop_from_films"),
        })
            Add(new Box(BoxLook.Inset)
            {
                Children =
                {
                    new Row
                    {
                        Gap = 14,
                        Children =
                        {
                            new Icon(picture, 58) { Margin = (4, -4) },
                            new Label(Vars.read_lok(text), Theme.Body with { Size = 17 }) { Wraps = true, Grow = 1, AlignY = Align.Center },
                        },
                    },
                },
            });
    }
}
