/*
 * Keeps pages and their riders side by side: the page at an index in _pages belongs to the rider
 * at the same index in the row above. The pages lie in one overlay, and only the selected one is
 * active. A rider's click, Show and code that sets Selected go through the same setter, which
 * switches pages and riders and then calls Changed. Pages are only added, so an index stays valid.
 */
using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>Pages of which one shows, chosen by the riders above: <c>new Tabs { { "Train", "swords", page } }</c>.</summary>
public sealed class Tabs : Column
{
    private readonly TabRow _riders = new() { Gap = 5 };
    private readonly List<Widget> _pages = [];
    private readonly Overlay _body = new() { Grow = 1 };
    /// <summary>
    /// -1 until the first page is added, so that setting 0 then counts as a change.
    /// </summary>
    private int _selected = -1;

    public Tabs()
    {
        Gap = 12;
        Grow = 1;
        Add(_riders);
        Add(_body);
    }

    public Action<int>? Changed { get; set; }

    public int Selected
    {
        get => _selected;
        set
        {
            // A page that was not added gives -1 in Show and ends here, so the selection stays as
            // it was.
            if (value == _selected || value < 0 || value >= _pages.Count)
                return;
            // Stored before Changed is called, so a listener reads the new value and setting it
            // again does nothing.
            _selected = value;
            for (var i = 0; i < _pages.Count; i++)
            {
                _pages[i].Active = i == value;
                ((Rider)_riders.Children[i]).IsSelected = i == value;
            }
            Changed?.Invoke(value);
        }
    }

    /// <summary>Turns to a page that was added.</summary>
    public void Show(Widget page) => Selected = _pages.IndexOf(page);

    /// <param name="name">By which others find the rider, whatever the language of its title.</param>
    public void Add(string title, string icon, Widget page, string? name = null)
    {
        // The rider's click captures this index, so the order of adding settles which page it
        // opens.
        var index = _pages.Count;
        _pages.Add(page);
        page.Active = false;
        _body.Add(page);
        // Without a name of its own the rider takes the page's, as it is at this moment; name the
        // page before adding it.
        _riders.Add(new Rider(title, icon) { Name = name ?? $"Tab {page.Name}", Clicked = () => Selected = index });
        // Only now, since the setter needs both the page and its rider in place.
        if (index == 0)
            Selected = 0;
    }

    public void Add(string title, Widget page) => Add(title, "", page);

    /// <summary>Number on a rider's corner.</summary>
    public void SetBadge(int index, int count) => ((Rider)_riders.Children[index]).Badge.Count = count;

    private sealed class TabRow : Row
    {
        public TabRow() => Height = 48;

        protected override bool IsPainted => true;

        protected override void Paint(SKCanvas canvas) => canvas.Fill(new SKRect(-6, Size.Height - 4, Size.Width + 6, Size.Height), 2, Theme.Rgb(0x5E3219));

        protected override float Bleed => 6;
    }

    private sealed class Rider : Widget
    {
        private readonly Icon? _icon;
        private readonly Label _label;
        private bool _selected;

        public Rider(string title, string icon)
        {
            IsFlat = Solid = true;
            Grow = 1;
            (Height, AlignY) = (42, Align.End);
            Padding = (8, 0, 8, 3);
            Badge = new Badge();
            _label = new Label(title, Theme.Bright) { Grow = 0 };
            var row = new Row { Gap = 6, Pack = Align.Center, AlignY = Align.Center };
            if (icon.Length > 0)
                row.Add(_icon = new Icon(icon, 34));
            row.Add(_label);
            Add(row);
            Add(Badge);
            // Changes no state, but gives height, margin and look their first values; label and
            // icon must exist by then.
            IsSelected = false;
        }

        public Badge Badge { get; }

        public bool IsSelected
        {
            get => _selected;
            set
            {
                _selected = value;
                // Chosen it fills the row's 48; otherwise 41 and a margin of 3 make 44, so it
                // stands lower.
                Height = value ? 48 : 41;
                Margin = (0, 0, 0, value ? 0 : 3);
                _label.Look = value ? Theme.Heading with { Size = 16 } : new TextLook(16, Theme.Cream);
                if (_icon is not null)
                    _icon.Opacity = value ? 1 : 0.85f;
                Invalidate();
            }
        }

        protected internal override bool TakesFocus => true;

        protected override bool IsPainted => true;

        protected override float Bleed => 12;

        public override void Click()
        {
            UiRoot.Sound?.Invoke("ChangeTabAudio");
            base.Click();
        }

        protected override void StateChanged() => Invalidate();

        protected override void Paint(SKCanvas canvas)
        {
            var area = SKRect.Create(Size);
            // Cuts at the lower edge only. The area then grows 14 below it, more than the corner
            // radius of 13, so the rider's foot is straight and only its upper corners look round.
            canvas.ClipRect(new SKRect(-20, -20, Size.Width + 20, Size.Height));
            area.Bottom += 14;
            if (IsFocused && UiInput.ShowsFocus)
                canvas.Fill(area.Grow(6), 18, Theme.Rgb(0xFFF6A8));
            canvas.Fill(area.Grow(2.4f), 15, Theme.Rgb(0x5E3219));
            if (_selected)
                canvas.Fill(area, 13, Theme.Rgb(0xFFD873), Theme.Rgb(0xF6AE3C));
            else
                canvas.Fill(area, 13, Theme.Rgb(IsHovered ? 0xA06A3Cu : 0x8E5C34u), Theme.Rgb(0x7A4A28));
        }
    }
}
