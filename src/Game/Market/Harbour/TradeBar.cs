using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Market;

/// <summary>A chosen thing: how many of it, what that comes to, and the button that does it.</summary>
internal sealed class TradeBar : Box
{
    /// <param name="most">Pieces that there are and that can be paid; with none, the button says why.</param>
    /// <param name="note">What is left after so many, or what one costs.</param>
    /// <param name="deal">Its price is the total, if a piece has one.</param>
    public TradeBar(int id, int most, Func<int, string> note, Button deal, Action<int> done, int price = 0) : base(BoxLook.Inset)
    {
        Padding = (14, 10, 14, 10);
        var left = new Label(note(1), Theme.Small with { Size = 14.5f }) { Wraps = true };
        var amount = new AmountPicker(1, most) { Width = 270, AlignY = Align.Center, Confirm = deal };
        amount.Changed = Show;
        deal.Clicked = () => done(amount.Value);
        deal.Grey |= most < 1;
        (deal.MinWidth, deal.MinHeight, deal.AlignY) = (150, 62, Align.Center);
        Add(new Row
        {
            Gap = 14,
            Children =
            {
                Tiles.Explained(id, 76),
                new Column
                {
                    Grow = 1,
                    Gap = 2,
                    AlignY = Align.Center,
                    Children = { new Label(EntityNames.Of(id), Theme.Heading with { Size = 19 }) { Wraps = true, MaxLines = 2 }, left },
                },
                amount,
                deal,
            },
        });
        Show(amount.Value);

        void Show(int pieces)
        {
            left.Text = note(pieces);
            if (price > 0)
                deal.Price = (long)price * pieces;
        }
    }
}
