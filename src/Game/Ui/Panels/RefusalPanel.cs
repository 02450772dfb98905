using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>Why something cannot be done now, and the way to what is missing.</summary>
public sealed class RefusalPanel : Panel
{
    private static RefusalPanel? s_last;

    static RefusalPanel() => GameLoop.OnReset(() => s_last = null);

    /// <param name="missing">Entity whose picture shows; 0 for none.</param>
    /// <param name="way">Entity that the notice leads to.</param>
    /// <param name="hurry">Opens the ways to end the work that has to end first.</param>
    private RefusalPanel(string text, string hint, int missing, int way, Action? hurry, bool isTooLow) : base(Vars.read_lok("txtReminderMissingTitle"))
    {
        Width = 440;
        var texts = new Column { Grow = 1, AlignY = Align.Center, Children = { new RichLabel(text, Theme.Body with { Size = 17 }) } };
        if (hint.Length > 0)
            texts.Add(new RichLabel(hint, Theme.Small with { Size = 14.5f }));
        Add(new Row { Gap = 14, Children = { missing > 0 ? Tiles.Of(missing, 84) : Speaker.Of(Character.Lucy).Portrait(), texts } });
        var buttons = new Row { Pack = Align.Center };
        if (hurry is not null)
        {
            buttons.Add(new Button(Vars.read_lok("btnSpeedUp"), ButtonKind.Lead)
            {
                MinWidth = 150,
                Clicked = () =>
                {
                    Close();
                    hurry();
                },
            });
        }
        else if (way > 0 && Ways.Knows(way))
        {
            buttons.Add(new Button(Vars.read_lok("btnShowWay"), ButtonKind.Lead)
            {
                MinWidth = 150,
                Sound = null,
                Clicked = () =>
                {
                    Close();
                    if (isTooLow)
                        Ways.Raise(way);
                    else
                        Ways.Show(way);
                },
            });
        }
        buttons.Add(Confirm = new Button(Vars.read_lok("btnAllRight")) { MinWidth = 150, Clicked = Close });
        Add(buttons);
        UiRoot.Sound?.Invoke("missingpanel");
    }

    public static void Tell(Refusal refusal)
    {
        string hint = refusal.Hint.Length > 0 ? Vars.read_lok(refusal.Hint)
            : refusal.Level > 0 ? $"<b>{EntityNames.AtLevel(refusal.Missing, refusal.Level)}</b>"
            : "";
        string text = Vars.read_lok(refusal.TextKey);
        if (refusal.Price > 0)
            text += $" <b>{refusal.Shortfall}</b>";
        Tell(text, refusal.Missing, hint, refusal.Way, refusal.Hurry, refusal.Level > 0);
        if (refusal.IsOver is { } isOver)
            s_last!.CloseWhen(isOver);
    }

    /// <param name="text">Why not.</param>
    /// <param name="missing">Entity whose picture shows; 0 for none.</param>
    /// <param name="hint">What helps.</param>
    /// <param name="way">What the notice leads to, where that is not what is missing.</param>
    /// <param name="hurry">Opens the ways to end the work that has to end first.</param>
    /// <param name="isTooLow">The way leads to the building's next level.</param>
    public static void Tell(string text, int missing = 0, string hint = "", int way = 0, Action? hurry = null, bool isTooLow = false)
    {
        // Who presses again wants to read it now, not one window more.
        if (s_last.Exists())
            s_last.Close();
        s_last = new RefusalPanel(text, hint, missing, way > 0 ? way : missing, hurry, isTooLow);
        s_last.Open();
    }

    private void CloseWhen(Func<bool> isOver) => Add(new Ticker(() =>
    {
        if (isOver())
            Close();
    }));
}
