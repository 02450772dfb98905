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
