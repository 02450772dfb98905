using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>What is being built, upgraded, researched and trained, with its countdowns, along the left edge. A grip slides all of it away and back.</summary>
public sealed class WorkTabs : Row
{
    private const float TabWidth = 176;

    private readonly Dictionary<WorkKind, Tab> _tabs = [];
    private readonly Grip _grip = new();
    private bool _isAway;

    public WorkTabs()
    {
        (AlignX, AlignY) = (Align.Start, Align.Start);
        Margin = (0, 100, 0, 0);
        Gap = 5;
        var tabs = new Column { Gap = 9 };
        foreach (var kind in (WorkKind[])[WorkKind.Research, WorkKind.Upgrade, WorkKind.Construction, WorkKind.Production])
        {
            var tab = _tabs[kind] = new Tab(kind) { Active = false };
            tab.Clicked = () => SpeedUpPanel.OpenFor(tab.Work!.Building);
            tabs.Add(tab);
        }
        _grip.Clicked = () => Slide(!_isAway);
        Add(tabs);
        Add(_grip);
        Add(new Ticker(Refresh, 0.1));
    }

    /// <summary>Of work of one kind, the one that ends first shows; a troop in training goes before all goods.</summary>
    private void Refresh()
    {
        var running = BuildingsController.spawnedBuildings.Select(static building => building.Work).OfType<RunningWork>()
            .GroupBy(static work => work.Kind)
            .ToDictionary(static works => works.Key, static works => works.MinBy(static work => (work.IsTroop ? 0 : 1, work.End)));
        foreach (var (kind, tab) in _tabs)
        {
            // New work is news, also for whoever has put the others away.
            if (tab.Show(running.GetValueOrDefault(kind)) && _isAway)
                Slide(isAway: false);
        }
        _grip.Active = running.Count > 0;
    }

    private void Slide(bool isAway)
    {
        (_isAway, _grip.IsAway) = (isAway, isAway);
        this.MoveTo(new SKPoint(!isAway ? 0 : IsMirrored ? TabWidth : -TabWidth, 0));
    }

    private static void PaintPaper(SKCanvas canvas, SKRect area, Widget widget)
    {
        canvas.Shadow(area, 13, 5, 110, 4);
        canvas.Fill(area.Grow(2.5f), 15, Theme.Rgb(0x4A2818));
        canvas.Fill(area, 13, widget.IsPressed ? Theme.Rgb(0xFFE9BE) : Theme.White, Theme.Rgb(widget.IsHovered ? 0xFFF9EAu : 0xFFF0D2u));
    }

    /// <summary>Stays in sight at the edge.</summary>
    private sealed class Grip : Overlay
    {
        private readonly Icon _arrow = new("back", 18) { Color = Theme.SoftBrown, Edge = Theme.Cream, AlignX = Align.Center, AlignY = Align.Center };

        public Grip()
        {
            Name = "Tabs away";
            IsFlat = Solid = true;
            (Width, Height, AlignY) = (26, 54, Align.Start);
            Add(_arrow);
        }

        public bool IsAway { set => _arrow.Key = value ? "forward" : "back"; }

        protected override bool IsPainted => true;

        protected override float Bleed => 10;

        public override void Click()
        {
            UiRoot.Sound?.Invoke("defaultclick");
            base.Click();
        }

        protected override void StateChanged() => Invalidate();

        protected override void Paint(SKCanvas canvas) => PaintPaper(canvas, SKRect.Create(Size), this);
    }

    private sealed class Tab : Widget
    {
        private readonly Icon _picture = new("", 52) { AlignX = Align.Start, AlignY = Align.Center, Floats = true, Margin = (4, -6, 0, -6) };
        private readonly Label _kind;
        private readonly ProgressBar _bar;

        public Tab(WorkKind kind)
        {
            string text = kind switch
            {
                WorkKind.Research => "timerpanel_research",
                WorkKind.Upgrade => "timerpanel_upgrade",
                WorkKind.Construction => "timerpanel_build",
                _ => "timerpanel_producing",
            };
            Name = kind.ToString();
            IsFlat = Solid = true;
            (Width, Height) = (TabWidth, 54);
            Padding = (58, 5, 12, 6);
            _bar = new ProgressBar(0, WorkColors.Of(kind)) { Height = 18 };
            _kind = new Label(Vars.read_lok(text), Theme.Heading with { Size = 14 });
            Add(new Column { Gap = 1, Children = { _kind, _bar } });
            Add(_picture);
        }

        public RunningWork? Work { get; private set; }

        protected override bool IsPainted => true;

        protected override float Bleed => 10;

        /// <returns>Whether this work has only just begun.</returns>
        public bool Show(RunningWork? work)
        {
            var isNew = work is not null && Work is null;
            Work = work;
            if (work is null)
            {
                Active = false;
                return false;
            }
            Active = true;
            if (isNew)
                this.SlideIn(-160, 0);
            if (work.Kind == WorkKind.Production)
                _kind.Text = work.IsTroop ? $"{Vars.read_lok("timerpanel_producing")} {work.Building.QueueText}" : Vars.read_lok("txtMaking");
            _picture.Key = work.Picture;
            _bar.Text = work.TimeLeft;
            _bar.Value = work.Progress;
            return isNew;
        }

        public override void Click()
        {
            UiRoot.Sound?.Invoke("defaultclick");
            base.Click();
        }

        protected override void StateChanged() => Invalidate();

        protected override void Paint(SKCanvas canvas) =>
            PaintPaper(canvas, new SKRect(IsMirrored ? 0 : -20, 0, Size.Width + (IsMirrored ? 20 : 0), Size.Height), this);
    }
}
