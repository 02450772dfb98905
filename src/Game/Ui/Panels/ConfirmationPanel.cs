using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>Asks before something is done.</summary>
public sealed class ConfirmationPanel : Panel
{
    /// <param name="destruction">Given where something is lost for good: then nobody agrees with a friendly green "Yes".</param>
    public ConfirmationPanel(string message, Action confirmed, Destruction? destruction = null) : base(Vars.read_lok("txtAreYouSure"))
    {
        Width = 430;
        var text = new RichLabel(message, Theme.Body with { Size = 17 }) { Margin = (4, 8) };
        if (destruction is null)
        {
            text.TextAlign = Align.Center;
            Add(text);
        }
        else
        {
            (text.Grow, text.AlignY) = (1, Align.Center);
            Add(new Row { Gap = 14, Children = { new ItemTile(destruction.Picture, Theme.Of(destruction.Kind), 116), text } });
        }
        var confirm = destruction switch
        {
            null => new Button(Vars.read_lok("btnYes")),
            { Rubies: > 0 } => new RubyButton(destruction.Verb, destruction.Rubies, destruction.Kind) { MinHeight = 58 },
            _ => new Button(destruction.Verb, ButtonKind.Destroy),
        };
        Confirm = confirm;
        confirm.Name = "Confirm";
        confirm.MinWidth = 150;
        // What was pressed for it still stands where this window was.
        var asked = PendingPress.Origin ?? confirm;
        confirm.Clicked = () =>
        {
            Close();
            PendingPress.Run(asked, confirmed);
        };
        Add(new Row
        {
            Pack = Align.Center,
            Children = { new Button(Vars.read_lok("btnNo"), ButtonKind.Quiet) { MinWidth = 150, AlignY = Align.Stretch, Clicked = Close }, confirm },
        });
    }
}
