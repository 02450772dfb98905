using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>Why something cannot be done now, and the way to what is missing.</summary>
public sealed class RefusalPanel : Panel
{
    /// <param name="missing">Entity whose picture shows; 0 for none.</param>
    /// <param name="busy">Building whose work has to end first.</param>
    public RefusalPanel(string text, string hint, int missing, Building? busy) : base(Vars.read_lok("txtReminderMissingTitle"))
    {
        Width = 440;
        var texts = new Column { Grow = 1, AlignY = Align.Center, Children = { new RichLabel(text, Theme.Body with { Size = 17 }) } };
        if (hint.Length > 0)
            texts.Add(new RichLabel(hint, Theme.Small with { Size = 14.5f }));
        Add(new Row { Gap = 14, Children = { missing > 0 ? new ItemTile($"{missing}", size: 84) : new Icon("Lucy", 84), texts } });
        var buttons = new Row { Pack = Align.Center };
        if (busy is not null)
        {
            buttons.Add(new Button(Vars.read_lok("btnSpeedUp"), ButtonKind.Lead)
            {
                MinWidth = 150,
                Clicked = () =>
                {
                    Close();
                    SpeedUpPanel.OpenFor(busy);
                },
            });
        }
        else if (missing > 0 && IslandGuide.Knows(missing))
        {
            buttons.Add(new Button(Vars.read_lok("btnShowWay"), ButtonKind.Lead)
            {
                MinWidth = 150,
                Sound = null,
                Clicked = () =>
                {
                    Close();
                    IslandGuide.ShowWay(missing);
                },
            });
        }
        buttons.Add(new Button(Vars.read_lok("btnAllRight")) { MinWidth = 150, Clicked = Close });
        Add(buttons);
        UiRoot.Sound?.Invoke("missingpanel");
    }
}
