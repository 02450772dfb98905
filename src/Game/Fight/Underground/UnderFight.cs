/*
 * Shows one opponent as a round button with a face and a row of stars. Whether the fight is open
 * and how many stars it has is worked out from the player's data at each question, so nothing here
 * can go stale except the look. Refresh renews the face and the stars and asks for a repaint, and
 * Paint picks the colours of the disc.
 */
using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Underground;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>An opponent on the way down: gold once beaten, orange when it is his turn, a shape in the dark before that.</summary>
internal sealed class UnderFight : Widget
{
    private const float Usual = 74, Boss = 104, Star = 26;

    private readonly UndergroundSeries _series;
    private readonly Icon _face;
    private readonly Row _stars = new() { Gap = -2, AlignX = Align.Center, AlignY = Align.End, Margin = (0, 0, 0, -12) };
    private bool _isSelected;

    public UnderFight(UndergroundSeries series, int id)
    {
        (_series, this.id) = (series, id);
        Name = GuideNames.Fight(id);
        Tip = Vars.read_lok($"under_name_{id}");
        IsFlat = Solid = true;
        // Set before the face is made, whose size is 0.8 of it: 59.2 for the usual opponent, 83.2
        // for a boss.
        Width = Height = UndergroundSeries.IsBoss(id) ? Boss : Usual;
        _face = new Icon(Pictures.KeyOfEnemy(OpponentLook.LeaderOf(id)), Width * 0.8f) { AlignX = Align.Center, AlignY = Align.Center };
        Add(_face);
        Add(_stars);
        Refresh();
    }

    /// <summary>The fight.</summary>
    public int id { get; }

    public int Stars => UndergroundSeries.StarsOf(id, PlayerData.GetValueForID);

    /// <summary>
    /// The series decides this, from the same data as the stars.
    /// </summary>
    public bool IsOpen => _series.IsOpen(id, PlayerData.GetValueForID);

    /// <summary>The one to fight next.</summary>
    public bool lastAvailable => IsOpen && Stars == 0;

    public bool IsSelected { get => _isSelected; set => Set(ref _isSelected, value); }

    public void Refresh()
    {
        _face.Grey = !IsOpen;
        _face.Opacity = IsOpen ? 1 : 0.4f;
        _stars.DestroyChildren();
        // An unbeaten fight gets no stars at all, not even empty ones. One that is beaten gets the
        // full row, with the first ones earned and the rest empty.
        for (int i = 0; i < UndergroundSeries.StarsOfFight && Stars > 0; i++)
            _stars.Add(new StarSign(Star, i < Stars));
        Invalidate();
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 18;

    /// <summary>
    /// Pressed is asked first, as the pointer usually hovers over the button at that moment too.
    /// </summary>
    protected override void StateChanged() => Zoom = IsPressed ? 0.95f : IsHovered ? 1.06f : 1;

    protected override void Paint(SKCanvas canvas)
    {
        var disc = SKRect.Create(Size);
        float radius = Size.Width / 2;
        if (_isSelected)
            canvas.Chosen(disc, radius);
        // Stars are asked before IsOpen, because an open fight that is already beaten should be
        // gold and not orange.
        canvas.Raised(disc, radius, Stars > 0 ? Theme.Gold : IsOpen ? Theme.Orange : Theme.Slate.Darker(0.7f));
        // The inner disc is smaller by 0.17 of the radius, so the coloured ring grows with the
        // button: about 6.3 wide for the usual size, 8.8 for a boss.
        canvas.Fill(disc.Grow(-radius * 0.17f), radius, IsOpen ? [Theme.Cream, Theme.Sand] : [Theme.Rgb(0x4A4260), Theme.Rgb(0x383050)]);
    }
}
