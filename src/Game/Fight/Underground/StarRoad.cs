/*
 * Shows how many stars of a series are earned, as a bar with a chest at each number of stars that
 * brings a reward. Stars and opened chests are read from the player's data when needed. Refresh
 * carries them into bar, icons and check marks, while the shaking of a chest asks anew at each
 * step of its motion.
 */
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Underground;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>The stars of a series in a row, with the three chests that they open.</summary>
internal sealed class StarRoad : Overlay
{
    /// <summary>Of its chests.</summary>
    public const string Picture = "3601";

    private const float Chest = 62, Check = 26;

    private readonly UndergroundSeries _series;
    private readonly ProgressBar _bar = new(0, Theme.Gold) { Height = 24, AlignY = Align.End, Parts = 3 };
    private readonly List<(UndergroundChest Chest, Icon Icon, CheckMark Opened)> _chests = [];

    public StarRoad(UndergroundSeries series, Action<UndergroundChest> pressed)
    {
        _series = series;
        (Width, Height) = (CakeShaft.PageWidth, 72);
        Add(_bar);
        foreach (var chest in series.Chests)
        {
            var icon = new Icon(Picture, Chest)
            {
                Name = $"Chest {chest.Stars}",
                Solid = true,
                AwaitsAnswers = true,
                Clicked = () => pressed(chest),
                Tip = $"{chest.Stars}",
            };
            // A chest stands where the bar reaches its stars. The limit of 640 - 31 = 609 keeps
            // the last one from sticking out by half.
            float place = MathF.Min(Width - Chest / 2, Width * chest.Stars / UndergroundSeries.MostStars);
            icon.Pin = new SKPoint(place, 30);
            var opened = new CheckMark(true, Check) { Pin = new SKPoint(place + 20, 50) };
            Add(icon);
            Add(opened);
            _chests.Add((chest, icon, opened));
            Motion.Run(icon, _ =>
            {
                // Each chest has a round of 2.4 seconds, shifted by its stars so that they do not
                // shake together. It shakes during the first half second, fading out: at 0.25 the
                // swing is halved.
                float beat = (float)((Time.RealNow + chest.Stars * 0.13) % 2.4);
                icon.Turn = IsReady(chest) && beat < 0.5f ? 7 * MathF.Sin(beat * 40) * (1 - beat * 2) : 0;
                return true;
            });
        }
        Add(new StarSign(44, isEarned: true) { Pin = new SKPoint(14, 56) });
        Refresh();
    }

    public int Stars => _series.CountStars(PlayerData.GetValueForID);

    /// <summary>
    /// A token in the player's data marks the chest as opened. Clicks are passed on whatever this
    /// says, so the receiver can ask here first.
    /// </summary>
    public bool IsReady(UndergroundChest chest) => Stars >= chest.Stars && PlayerData.GetValueForID(chest.Token) < 1;

    public void Refresh()
    {
        // The cast comes before the division, so that the fraction is kept.
        _bar.Value = (float)Stars / UndergroundSeries.MostStars;
        _bar.Text = $"{Stars}/{UndergroundSeries.MostStars}";
        foreach (var (chest, icon, opened) in _chests)
        {
            // There are three looks: ready is coloured, too few stars is grey, and opened is grey,
            // paler and checked.
            opened.Active = PlayerData.GetValueForID(chest.Token) > 0;
            icon.Grey = !IsReady(chest);
            icon.Opacity = opened.Active ? 0.6f : 1;
        }
    }
}
