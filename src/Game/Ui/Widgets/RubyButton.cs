using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>A button that costs rubies, and shows whether the player has them.</summary>
public sealed class RubyButton : Button
{
    /// <param name="kind">Only what destroys something looks like that instead of precious.</param>
    public RubyButton(string text, int rubies = 0, ButtonKind kind = ButtonKind.Precious) : base(text, kind)
    {
        PriceIcon = $"{PlayerData.rubinID}";
        Rubies = rubies;
        // Rubies come and go while a window stays open.
        Motion.Run(this, _ =>
        {
            IsAffordable = PlayerData.GetValueForID(PlayerData.rubinID) >= (Price ?? 0);
            return true;
        }, "purse");
    }

    /// <summary>
    /// What a press pays for, with the price that the player saw: it may be another one by now. Where that takes most of the
    /// rubies, he is asked first: they come slowly, and a press is quick.
    /// </summary>
    public Action<int> Spends
    {
        set => Clicked = () =>
        {
            int price = (int)(Price ?? 0), held = PlayerData.GetValueForID(PlayerData.rubinID);
            // Nobody is asked whether he is sure of what cannot be done.
            if (price <= held / 2f || price > held || Grey)
            {
                value(price);
                return;
            }
            string question = string.Format(Vars.read_lok("rubies_most"), price.Grouped(), held.Grouped());
            UIController.uic!.ConfirmationPanelOn(
                $"{question} {Instead?.Invoke()}", () => value(price), new(Text, PriceIcon!, price) { Kind = ButtonKind.Precious });
        };
    }

    /// <summary>A line about what would do as well, for less.</summary>
    public Func<string?>? Instead { get; init; }

    public int Rubies
    {
        set
        {
            FreeText = value == 0 ? Vars.read_lok("shop_free") : null;
            Price = value;
            IsAffordable = PlayerData.GetValueForID(PlayerData.rubinID) >= value;
        }
    }
}
