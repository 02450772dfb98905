/*
 * Builds a barracks window from fixed example data, without reading any game state. Build sets a
 * column about the building beside a list of offers in the first tab and gives the other tabs a
 * single label each. The list pairs Offer records with OfferRow widgets: a row lays out its
 * widgets once in its constructor, and Show later writes an offer into them.
 */
using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Gallery;

/// <summary>A window with tabs and a list, as most of the game has them.</summary>
internal static class SampleWindow
{
    /// <summary>
    /// The panel is returned without being opened, so the caller decides where it goes; the widget
    /// pages add it to their stage like any other widget.
    /// </summary>
    public static Widget Build()
    {
        // The callback is the link between data and widget: it gets a row and an offer and leaves
        // the filling to OfferRow.Show.
        var units = new ListView<Offer, OfferRow>(86, (row, offer) => row.Show(offer)) { Items = Offer.Samples, Gap = 9 };
        return new Panel("Barracks")
        {
            Width = 660,
            Height = 570,
            Children =
            {
                new Tabs
                {
                    {
                        "Train", "swords", new Row
                        {
                            Gap = 16,
                            Children = { BuildingColumn(), units },
                        }
                    },
                    { "Upgrade", "hammer", new Label("Nothing to upgrade", Theme.Heading) { TextAlign = Align.Center } },
                    { "Boosts", "bolt", new Label("No boosts", Theme.Heading) { TextAlign = Align.Center } },
                    { "History", "book", new Label("No history", Theme.Heading) { TextAlign = Align.Center } },
                },
            },
        };
    }

    /// <summary>
    /// The values here are set by hand and don't follow from each other: the bar's 0.58 isn't
    /// computed from 0:29, and the missing stone needs both the CheckMark(false) and the
    /// Theme.Missing colour to look missing.
    /// </summary>
    private static Column BuildingColumn() => new()
    {
        Width = 190,
        AlignY = Align.Stretch,
        Gap = 10,
        Children =
        {
            new ItemTile("1015", Theme.Rgb(0x5EB0DC), 140) { AlignX = Align.Center },
            new Box(BoxLook.Inset)
            {
                new Label("For level 7", Theme.Heading with { Size = 15 }),
                new Row { new CheckMark(true), new Icon("201", 32), new Label("4 000 wood", Theme.Body) },
                new Row { new CheckMark(false), new Icon("202", 32), new Label("4 500 stone", Theme.Body with { Color = Theme.Missing }) },
            },
            new Box(BoxLook.Inset)
            {
                new Label("In training", Theme.Heading with { Size = 14 }),
                new Row { new Icon("6102", 30), new ProgressBar(0.58f) { Text = "0:29", Grow = 1 } },
            },
            new Spacer(),
            new Button("Upgrade") { Price = 12500 },
        },
    };

    /// <summary>
    /// IsOpen is true unless an offer says otherwise. Among the samples Mugsy alone passes false,
    /// which ends up as a disabled buy button.
    /// </summary>
    private sealed record Offer(string Icon, string Name, string Text, int Price, string Time, int Count, SKColor Color, bool IsOpen = true)
    {
        public static readonly Offer[] Samples =
        [
            new("6101", "Cookie Squad", "Steady in the front row", 120, "0:45", 14, Theme.Rgb(0x6E9CD8)),
            new("6102", "Clementine", "Shoots over bridges", 180, "1:10", 8, Theme.Rgb(0x6E9CD8)),
            new("6120", "Salty Sue", "Breaks walls and gates", 340, "2:30", 3, Theme.Rgb(0xE8974A)),
            new("6104", "Leopold", "Charges the nearest gate", 520, "4:00", 1, Theme.Rgb(0xB06ADC)),
            new("6110", "Mugsy", "Opens at barracks level 7", 900, "6:00", 0, Theme.Rgb(0xB06ADC), false),
            new("6114", "Melvin", "Has a hard shell", 700, "5:00", 2, Theme.Rgb(0x4CB8A0)),
        ];
    }

    /// <summary>
    /// The widgets that change with the offer are kept in fields so that Show can reach them; the
    /// row and column around them need no field.
    /// </summary>
    private sealed class OfferRow : Box
    {
        private readonly ItemTile _tile = new("");
        private readonly Label _name = new("", Theme.Heading);
        private readonly Label _text = new("", Theme.Small);
        private readonly Label _time = new("", Theme.Heading with { Size = 14 });
        /// <summary>
        /// The price of 0 is just a start value, which Show replaces with that of the offer.
        /// </summary>
        private readonly Button _buy = new() { Price = 0, MinWidth = 98, MinHeight = 36, Floats = true, AlignX = Align.End, AlignY = Align.End, Margin = 8 };

        public OfferRow()
        {
            Padding = 8;
            Add(new Row
            {
                Gap = 10,
                Children =
                {
                    _tile,
                    new Column { Grow = 1, Gap = 0, Children = { _name, _text, new Row { Gap = 2, Children = { new Icon("clock", 26), _time } } } },
                },
            });
            // The button is added to the box itself, not to the row above, so it is placed by its
            // own alignment and takes no room from the texts.
            Add(_buy);
        }

        /// <summary>
        /// Sets everything that depends on the offer, also Enabled, so a row that showed a closed
        /// offer can take an open one with nothing left over. A new field of Offer has to be
        /// written here as well. A count of 14 becomes "x14".
        /// </summary>
        public void Show(Offer offer)
        {
            (_tile.Icon, _tile.Color, _tile.Count) = (offer.Icon, offer.Color, offer.Count > 0 ? $"x{offer.Count}" : "");
            (_name.Text, _text.Text, _time.Text) = (offer.Name, offer.Text, offer.Time);
            _buy.Price = offer.Price;
            _buy.Enabled = offer.IsOpen;
        }
    }
}
