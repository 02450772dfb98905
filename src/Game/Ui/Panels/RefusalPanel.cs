/*
 * Turns a refusal into a small dialog with picture, reason, optional hint and a button that helps.
 * Both public Tell methods end in the private one, which closes the panel still open before it
 * builds, remembers and opens the next. The Refusal overload works out hint and button beforehand
 * and adds the expiry check afterwards, when s_last already holds the new panel.
 */
using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>Why something cannot be done now, and the way to what is missing.</summary>
public sealed class RefusalPanel : Panel
{
    /// <summary>
    /// May still hold a panel that has been closed since, so it is tested with Exists before use.
    /// </summary>
    private static RefusalPanel? s_last;

    static RefusalPanel() => GameLoop.OnReset(() => s_last = null);

    /// <param name="missing">Entity whose picture shows; 0 for none.</param>
    /// <param name="help">What the first button does about it; nothing where only the player can.</param>
    private RefusalPanel(string text, string hint, int missing, Button? help) : base(Vars.read_lok("txtReminderMissingTitle"))
    {
        Width = 440;
        var texts = new Column { Grow = 1, AlignY = Align.Center, Children = { new RichLabel(text, Theme.Body with { Size = 17 }) } };
        if (hint.Length > 0)
            texts.Add(new RichLabel(hint, Theme.Small with { Size = 14.5f }));
        Add(new Row { Gap = 14, Children = { missing > 0 ? Tiles.Of(missing, 84) : Speaker.Of(Character.Lucy).Portrait(), texts } });
        var buttons = new Row { Pack = Align.Center };
        if (help is not null)
        {
            help.MinWidth = 150;
            // Delegates run in the order they are joined: the panel closes first, then the button
            // does its work. A null action leaves just Close.
            help.Clicked = (Action)Close + help.Clicked;
            buttons.Add(help);
        }
        buttons.Add(Confirm = new Button(Vars.read_lok("btnAllRight")) { MinWidth = 150, Clicked = Close });
        Add(buttons);
        UiRoot.Sound?.Invoke("missingpanel");
    }

    public static void Tell(Refusal refusal)
    {
        // A hint key wins over the level. Gold that exceeds the bank's room carries both: its text
        // comes from the key, while Level still picks the button below.
        string hint = refusal.Hint.Length > 0 ? Vars.read_lok(refusal.Hint)
            : refusal.Level > 0 ? $"<b>{EntityNames.AtLevel(refusal.Missing, refusal.Level)}</b>"
            : "";
        int way = refusal.Way > 0 ? refusal.Way : refusal.Missing;
        // The first match wins, so a ruby offer hides a level or a mere way.
        Tell(refusal.Text, refusal.Missing, hint, refusal switch
        {
            { Offer: var (rubies, buy) } => new RubyButton(Vars.read_lok("txtBuy"), rubies) { Name = "Buy", Clicked = buy },
            { Hurry: { } hurry } => new Button(Vars.read_lok("btnSpeedUp"), ButtonKind.Lead) { Clicked = hurry },
            { Instead: var (name, go) } => new Button(name, ButtonKind.Lead) { Clicked = go },
            { Level: > 0 } => WayTo(way, Ways.Raise),
            _ => WayTo(way, Ways.Show),
        });
        if (refusal.IsOver is { } isOver)
            s_last!.CloseWhen(isOver);
    }

    /// <param name="text">Why not.</param>
    /// <param name="missing">Entity whose picture shows; 0 for none.</param>
    /// <param name="hint">What helps.</param>
    public static void Tell(string text, int missing = 0, string hint = "") => Tell(text, missing, hint, WayTo(missing, Ways.Show));

    private static void Tell(string text, int missing, string hint, Button? help)
    {
        // Who presses again wants to read it now, not one window more.
        if (s_last.Exists())
            s_last.Close();
        s_last = new RefusalPanel(text, hint, missing, help);
        s_last.Open();
    }

    /// <summary>
    /// Gives null for 0 or an unknown thing, and the panel then has just its confirm button.
    /// </summary>
    private static Button? WayTo(int thing, Func<int, bool> go) => thing > 0 && Ways.Knows(thing)
        ? new WayButton(() => go(thing))
        : null;

    private void CloseWhen(Func<bool> isOver) => Add(new Ticker(() =>
    {
        if (isOver())
            Close();
    }));
}
