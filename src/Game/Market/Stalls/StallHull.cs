using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Rules.Records;

namespace Velmor.Market;

/// <summary>The player's stall is the side of his ship: a bay for each listing. The more is aboard, the lower she lies.</summary>
internal sealed class StallHull : Overlay
{
    private const int InRow = 5;
    private const float Plank = 22;

    private readonly Grid _bays = new(InRow)
    {
        Gap = 9,
        CellHeight = StallBay.BayHeight,
        AlignX = Align.Stretch,
        AlignY = Align.Start,
        Margin = (44, 16, 44, 0),
    };
    private readonly Sea _sea = new();

    /// <summary>Listings by their bays, 0 for none. What was sold leaves its bay to the next one: nobody presses what slips below the pointer.</summary>
    private readonly List<int> _places = [];

    public StallHull()
    {
        Height = 262;
        Add(_bays);
        Add(_sea);
    }

    public Action<int>? Pressed { get; init; }

    /// <summary>Number of a listing; 0 for none.</summary>
    public int Chosen
    {
        set
        {
            foreach (var bay in _bays.Children.OfType<StallBay>())
                bay.IsChosen = value != 0 && bay.Listing?.id == value;
        }
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 4;

    public void Show(UserShopListingsResponse stall)
    {
        _bays.DestroyChildren();
        var listings = stall.items.ToDictionary(static listing => listing.id);
        // With a new price a listing has a new number: it gets the bay that it has just left.
        var free = new Queue<int>(Enumerable.Range(0, _places.Count)
            .Where(place => !listings.ContainsKey(_places[place])).OrderBy(place => _places[place] == 0));
        foreach (int place in free)
            _places[place] = 0;
        foreach (int id in listings.Keys.Except(_places).ToArray())
        {
            if (free.TryDequeue(out int place))
                _places[place] = id;
            else
                _places.Add(id);
        }
        for (int i = 0; i < stall.listing_limit; i++)
        {
            var listing = listings.GetValueOrDefault(_places.ElementAtOrDefault(i));
            _bays.Add(new StallBay(listing) { Clicked = listing is null ? null : () => Pressed?.Invoke(listing.id) });
        }
        _sea.Rise(stall.sum / (float)Math.Max(1, stall.capacity));
    }

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.FillRound(area, 13, Theme.Rgb(0xCDEFF4), Theme.Rgb(0x8FDCEA));
        canvas.Save();
        using var hull = Engine.Ui.Art.Shape((4, 6), (area.Right - 4, 6), (area.Right - 34, area.Bottom), (34, area.Bottom));
        using var edge = Engine.Ui.Art.Pen(Theme.Ink, 5);
        canvas.DrawPath(hull, edge);
        canvas.ClipPath(hull, antialias: true);
        canvas.Clear(Theme.Rgb(0xB4743F));
        using var seam = Engine.Ui.Art.Pen(Theme.Rgb(0x8A5228), 2.4f);
        for (float y = 6 + Plank; y < area.Bottom; y += Plank)
            canvas.DrawLine(0, y, area.Right, y, seam);
        canvas.Fill(new SKRect(0, 6, area.Right, 13), 0, Theme.Rgb(0xE8443A));
        canvas.Restore();
    }

    /// <summary>Lies over the lower planks and takes no press.</summary>
    private sealed class Sea : Widget
    {
        private const float Shallow = 18, Deep = 40, Wave = 22;

        private float _depth = Shallow;

        public Sea()
        {
            (Floats, AlignX, AlignY) = (true, Align.Stretch, Align.End);
            Height = Deep + 6;
        }

        protected override bool IsPainted => true;

        public void Rise(float share)
        {
            float from = _depth, to = Shallow + (Deep - Shallow) * Math.Clamp(share, 0, 1);
            if (from == to)
                return;
            Motion.Run(this, 0.6f, t =>
            {
                _depth = from + (to - from) * t;
                Invalidate();
            }, name: "tide");
        }

        protected override void Paint(SKCanvas canvas)
        {
            float top = Size.Height - _depth;
            using var water = new SKPath();
            water.MoveTo(0, Size.Height);
            water.LineTo(0, top);
            for (float x = 0; x < Size.Width; x += Wave)
                water.RQuadTo(Wave / 2, -7, Wave, 0);
            water.LineTo(Size.Width, Size.Height);
            using var round = new SKRoundRect(SKRect.Create(Size), 13);
            canvas.ClipRoundRect(round, antialias: true);
            using var color = new SKPaint { Color = Theme.Rgb(0x3BB4D0).WithAlpha(215), IsAntialias = true };
            canvas.DrawPath(water, color);
            using var foam = Engine.Ui.Art.Pen(Theme.White.WithAlpha(200), 3);
            canvas.DrawPath(water, foam);
        }
    }
}
