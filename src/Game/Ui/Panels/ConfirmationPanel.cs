using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

public sealed class ConfirmationPanel : Panel
{
    public ConfirmationPanel(string message, Action confirmed) : base(Vars.read_lok("txtAreYouSure"))
    {
        Width = 430;
        Add(new RichLabel(message, Theme.Body with { Size = 17 }) { TextAlign = Align.Center, Margin = (4, 8) });
        Add(new Row
        {
            Pack = Align.Center,
            Children =
            {
                new Button(Vars.read_lok("btnNo"), Theme.Slate) { MinWidth = 140, Clicked = Close },
                new Button(Vars.read_lok("btnYes"))
                {
                    MinWidth = 140,
                    Clicked = () =>
                    {
                        Close();
                        confirmed();
                    },
                },
            },
        });
    }
}
