using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Reports;

namespace Velmor.Ui;

/// <summary>A letter to whoever looks after the game. It stays on the desk until somebody has taken it.</summary>
public abstract class LetterPanel : Panel
{
    private const int LongestLetter = 2000;

    private readonly Label _refusal = new("", Theme.Small with { Size = 14, Color = Theme.Missing }) { TextAlign = Align.Center, MinHeight = 20, Wraps = true };
    private readonly Button _send = new(Vars.read_lok("btnSendLetter")) { Name = "Send", AlignX = Align.Center, MinWidth = 170, Enabled = false };

    /// <param name="hint">Stands in the empty letter.</param>
    private protected LetterPanel(string title, string hint, float height) : base(title)
    {
        Width = 520;
        Letter = new(hint)
        {
            Name = "Letter",
            IsMultiline = true,
            Height = height,
            MaxLength = LongestLetter,
            Changed = text => _send.Enabled = text.Trim().Length > 0,
        };
        _send.Clicked = () => Send().LogFailure();
    }

    protected override bool HoldsText => Letter.Text.Trim().Length > 0;

    private protected TextInput Letter { get; }

    private protected abstract Task<ReportAnswer> Post();

    private protected void AddEnd()
    {
        Add(_refusal);
        Add(_send);
    }

    private async Task Send()
    {
        Letter.Enabled = _send.Enabled = false;
        _refusal.Text = "";
        var answer = await Post();
        if (!this.Exists())
            return;
        Letter.Enabled = _send.Enabled = true;
        if (answer.Success)
        {
            Close();
            Modals.Open(Thanks());
        }
        else
        {
            _refusal.Text = answer.Text.Length > 0 ? answer.Text : Vars.read_lok("txtLetterLost");
        }
    }

    internal static Panel Thanks()
    {
        string text = Vars.read_lok("txtLetterThanks");
        var thanks = new Panel(Vars.read_lok("txtLetterSent")) { Width = 440 };
        thanks.Add(new Row
        {
            Gap = 16,
            Children = { Speaker.Of(Character.Lucy).Portrait(110), new Label(text, Theme.Body with { Size = 18 }) { Grow = 1, Wraps = true } },
        });
        thanks.Confirm = new Button(Vars.read_lok("btnAllRight")) { AlignX = Align.Center, MinWidth = 150, Clicked = thanks.Close };
        thanks.Add(thanks.Confirm);
        Speech.Say(Character.Lucy, text);
        return thanks;
    }
}
