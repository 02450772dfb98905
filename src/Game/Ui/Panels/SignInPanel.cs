using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>Offers to link the player's account, so that the island can be found again from elsewhere.</summary>
public sealed class SignInPanel : Panel
{
    /// <param name="reason">What the player needs it for.</param>
    public SignInPanel(int reason) : base(Vars.read_lok("txtConnect"))
    {
        Width = 440;
        Add(new Row
        {
            Gap = 14,
            Children = { new Icon("Shield", 90), new RichLabel(Vars.read_lok($"signInTxt_{reason}"), Theme.Body with { Size = 17 }) { Grow = 1 } },
        });
        Add(new Row
        {
            Pack = Align.Center,
            Children =
            {
                new Button(Vars.read_lok("btnLater"), ButtonKind.Quiet) { MinWidth = 140, Clicked = Close },
                new Button(Vars.read_lok("txtConnect")) { MinWidth = 140, Clicked = () => UIController.uic!.LinkAccount().LogFailure() },
            },
        });
    }
}
