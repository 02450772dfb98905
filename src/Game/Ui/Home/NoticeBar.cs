using Velmor.Art;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>"Upgrade finished: Mill" slides in below the header. A press sends it away, and leads to what it tells of.</summary>
public sealed class NoticeBar : Box
{
    private readonly Icon _picture = new("", 40) { Margin = (-2, -4) };
    private readonly Label _title = new("", Theme.Heading with { Size = 16 }) { AlignY = Align.Center };
    private readonly Label _text = new("", Theme.Body) { Wraps = true, MaxLines = 2, AlignY = Align.Center };
    private Action? _leads;
    private bool _isLeaving;

    public NoticeBar(Action clicked)
    {
        (AlignX, AlignY) = (Align.Center, Align.Start);
        // One line close below the counters: the town hall and the bank's coins stand right under it.
        Margin = (0, 56, 0, 0);
        MaxWidth = 620;
        Padding = (12, 2, 18, 4);
        Add(new Row { Gap = 9, Children = { _picture, _title, _text } });
        Active = false;
        Clicked = () =>
        {
            UiRoot.Sound?.Invoke("defaultclick");
            clicked();
            _leads?.Invoke();
        };
    }

    /// <param name="leads">Shows what the notice is about.</param>
    public void Show(string title, string text, int picture, Action? leads)
    {
        _leads = leads;
        (_title.Text, _text.Text) = (title, text);
        _title.Active = title.Length > 0;
        // Not everything that is counted can be drawn: fights, for instance.
        _picture.Active = ModelCatalogue.Has(Pictures.SubjectOf(picture));
        _picture.Key = $"{picture}";
        if (Active && !_isLeaving)
        {
            this.Bounce(0.08f);
            return;
        }
        (Active, _isLeaving) = (true, false);
        Opacity = 1;
        this.SlideIn(0, -150);
    }

    public void Hide()
    {
        _isLeaving = true;
        this.SlideOut(0, -220, () => Active = false);
    }
}
