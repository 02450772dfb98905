using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Market;

/// <summary>The head of a merchant's window: he talks, and the time runs.</summary>
internal sealed class MerchantHead : Row
{
    private readonly Merchant _merchant;
    private readonly Column _speech = new();
    private readonly Label _time = new("", Theme.Heading with { Size = 17 }) { Name = "Time", AlignY = Align.Center };

    /// <summary>What else there is to know about the visit.</summary>
    public Column Facts { get; } = new() { Gap = 4, AlignY = Align.Center };

    /// <param name="greeting">Said in place of one of his usual remarks.</param>
    /// <param name="speaker">Who says it, if not he.</param>
    public MerchantHead(Merchant merchant, string? greeting = null, Speaker? speaker = null)
    {
        _merchant = merchant;
        Gap = 14;
        Add(_speech);
        Add(new Spacer());
        Add(Facts);
        Facts.Add(new Row { Gap = 8, Pack = Align.End, Children = { new Icon("Clock", 34) { AlignY = Align.Center }, _time } });
        Say(speaker ?? Speaker.Of(merchant.Character), greeting ?? merchant.Offer);
        Refresh();
    }

    public void Refresh() => _time.Text = string.Format(Vars.read_lok("harbour_leaves"), _merchant.Clock);

    public void Thank() => Say(Speaker.Of(_merchant.Character), _merchant.Deal);

    private void Say(Speaker speaker, string text)
    {
        // Fewer words must not shift the offers under the pointer.
        _speech.MinHeight = _speech.Size.Height;
        _speech.DestroyChildren();
        _speech.Add(speaker.Remark(text));
    }
}
