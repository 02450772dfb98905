using Velmor.Art;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>"Mill: upgrade finished": slides in below the header. A press sends it away, and leads to what it tells of.</summary>
public sealed class NoticeBar : Box
{
    private readonly Icon _picture = new("", 54) { Margin = (-2, -6) };
    private readonly Label _title = new("", Theme.Heading with { Size = 16 });
    private readonly Label _text = new("", Theme.Body) { Wraps = true, MaxLines = 2 };
    private Action? _leads;
    private bool _isLeaving;

    public NoticeBar(Action clicked)
    {
        (AlignX, AlignY) = (Align.Center, Align.Start);
        Margin = (0, 92, 0, 0);
        MaxWidth = 460;
        Padding = (14, 8, 20, 10);
        Add(new Row { Gap = 10, Children = { _picture, new Column { Gap = 0, Children = { _title, _text } } } });
        Active = false;
        Clicked = () =>
        {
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
