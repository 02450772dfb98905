using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Reports;

namespace Velmor.Ui;

/// <summary>A letter to whoever looks after the game. It stays on the desk until somebody has taken it, however often its window is closed.</summary>
public abstract class LetterPanel : Panel
{
    private const int LongestLetter = 2000;

    /// <summary>What each player has begun and not sent, a letter a kind. It ends with the game.</summary>
    private static readonly Dictionary<(int Player, Type Kind), Draft> s_desk = [];

    private readonly Label _refusal = new("", Theme.Small with { Size = 14, Color = Theme.Missing }) { TextAlign = Align.Center, MinHeight = 20, Wraps = true };
    private readonly Button _send = new(Vars.read_lok("btnSendLetter")) { Name = "Send", AlignX = Align.Center, MinWidth = 170, Enabled = false };

    private readonly (int Player, Type Kind) _place;

    static LetterPanel() => GameLoop.OnReset(s_desk.Clear);

    /// <param name="hint">Stands in the empty letter.</param>
    private protected LetterPanel(string title, string hint, float height) : base(title)
    {
        _place = (PlayerData.PlayerID, GetType());
        Begun = s_desk.GetValueOrDefault(_place, new(""));
        Width = 520;
        Letter = new(hint)
        {
            Name = "Letter",
            IsMultiline = true,
            Height = height,
            MaxLength = LongestLetter,
            Text = Begun.Text,
            Changed = _ => Keep(),
        };
        _send.Enabled = HasText;
        _send.Clicked = () => Send().LogFailure();
    }

    /// <summary>As the player left it; empty for a new letter.</summary>
    private protected Draft Begun { get; }

    private protected TextInput Letter { get; }

    private protected abstract Draft Written { get; }

    private protected bool HasText => Letter.Text.Trim().Length > 0;

    /// <summary>There is something that nobody wants to write again.</summary>
    private protected virtual bool HasBegun => HasText;

    private protected abstract Task<ReportAnswer> Post();

    private protected void AddEnd()
    {
        Add(_refusal);
        Add(_send);
    }

    private protected virtual void Keep()
    {
        _send.Enabled = HasText;
        if (HasBegun)
            s_desk[_place] = Written;
        else
            s_desk.Remove(_place);
    }

    private async Task Send()
    {
        Letter.Enabled = _send.Enabled = false;
        _refusal.Text = "";
        // Whoever closes the window meanwhile finds it again only if nobody took it.
        s_desk.Remove(_place, out var sent);
        var answer = await Post();
        if (!answer.Success && sent is not null)
            s_desk.TryAdd(_place, sent);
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

    private protected sealed record Draft(string Text, string Address = "", SKImage? Picture = null);
}
