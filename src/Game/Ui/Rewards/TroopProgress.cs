using Velmor.Engine.Ui;
using Velmor.Model;
using Zurazar;

namespace Velmor.Ui;

/// <summary>How far the cards of a troop, with those just won, take it towards its next level.</summary>
internal sealed class TroopProgress : Overlay
{
    private readonly ProgressBar _bar;
    private readonly Icon _ready = new("Bolt", 34) { Floats = true, Active = false, AlignX = Align.End, AlignY = Align.Center, Margin = (0, 0, -10, 0) };

    /// <param name="needed">Cards that the next level takes.</param>
    public TroopProgress(GameEntity won, int needed)
    {
        int before = PlayerData.GetValueForID(won.ID) - won.Amount;
        _bar = new(before / (float)needed, Theme.Teal) { Height = 21, Text = $"{Math.Max(0, before)}/{needed}" };
        Margin = (4, 2);
        Add(_bar);
        Add(_ready);
        // The server's word may come while the card is looked at.
        Motion.Run(this, _ =>
        {
            if (ActiveInTree)
                Show(PlayerData.GetValueForID(won.ID), needed);
            return true;
        });
    }

    private void Show(int held, int needed)
    {
        _bar.Value = held / (float)needed;
        _bar.Text = $"{held.Grouped()}/{needed.Grouped()}";
        if (held < needed || _ready.Active)
            return;
        _bar.Color = Theme.Green;
        _ready.Active = true;
        _ready.PopIn();
    }
}
