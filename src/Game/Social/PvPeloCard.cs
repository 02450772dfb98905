using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Rules.Records;
using Velmor.Ui;

namespace Velmor.Social;

/// <summary>A player's line in the table: place, division, name, fights won and lost, points.</summary>
public sealed class PvPeloCard : Row
{
    private static readonly SKColor[] s_medals = [Theme.Gold, Theme.Rgb(0xC9D2DC), Theme.Rgb(0xD9925A)];

    private readonly PvpUser _user;
    private readonly bool _isOwn;

    public PvPeloCard(PvpUser user, bool isOwn = false)
    {
        (_user, _isOwn) = (user, isOwn);
        (Height, Gap, Padding) = (38, 8, (8, 0, 12, 0));
        var look = isOwn ? new TextLook(16, Theme.White) : Theme.Heading with { Size = 16 };
        Add(new Label($"{user.rank}", look) { Width = 40, TextAlign = Align.Center });
        Add(new RankSign(RankKind.League, 27) { Rank = UIController.LeagueOf(user.match_points) });
        Add(new Label(user.username, look) { Grow = 1 });
        Add(new Label($"{user.match_won}/{user.match_lost}", look with { Size = 14 }) { Width = 62, TextAlign = Align.End });
        Add(new Label(user.match_points.Grouped(), look) { Width = 54, TextAlign = Align.End });
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 4;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        if (_isOwn)
            canvas.Fill(area, 10, Theme.Rgb(0x2F66AC), Theme.Rgb(0x245390));
        else
            canvas.Fill(area, 10, Theme.Cream.WithAlpha(215));
        if (_user.rank is > 0 and <= 3 && !_isOwn)
            canvas.Fill(SKRect.Create(10, 4, 36, Size.Height - 8), 9, s_medals[_user.rank - 1]);
    }
}
