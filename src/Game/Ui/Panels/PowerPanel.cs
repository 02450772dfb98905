using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>The player's medal and league, and how far it is to the next ones.</summary>
public sealed class PowerPanel : Panel
{
    public PowerPanel() : base(Vars.read_lok("txtRanks"))
    {
        Width = 560;
        var hub = UIController.uic!;
        var thresholds = PlayerData.medalPointsRequirement;
        var medals = new Row { Gap = 14, Pack = Align.Center };
        for (var medal = 1; medal <= thresholds.Count; medal++)
        {
            medals.Add(new Column
            {
                Gap = 2,
                Width = 104,
                Opacity = medal <= hub.Medal ? 1 : 0.45f,
                Children =
                {
                    new RankSign(RankKind.Medal, 68) { Rank = medal, AlignX = Align.Center },
                    new Label(thresholds[medal - 1].Grouped(), Theme.Heading with { Size = 15 }) { TextAlign = Align.Center },
                },
            });
        }
        var start = hub.Medal > 0 ? thresholds[hub.Medal - 1] : 0;
        var next = hub.Medal < thresholds.Count ? thresholds[hub.Medal] : hub.PowerPoints;
        Add(new Box(BoxLook.Inset)
        {
            medals,
            new ProgressBar(next > start ? (hub.PowerPoints - start) / (float)(next - start) : 1, Theme.Gold)
            {
                Height = 26,
                Margin = (10, 6),
                Text = UIController.PowerText(hub.PowerPoints, thresholds),
            },
            new Label(Vars.read_lok($"txtmedal_{Math.Min(hub.Medal + 1, 5)}"), Theme.Body with { Size = 16 }) { TextAlign = Align.Center },
        });
        Add(new Box(BoxLook.Inset)
        {
            new Row
            {
                Gap = 14,
                Pack = Align.Center,
                Children =
                {
                    new RankSign(RankKind.League, 56) { Rank = hub.League },
                    new Label(Vars.read_lok($"txtDivision_{hub.League}"), Theme.Heading with { Size = 22 }),
                    new Button(Vars.read_lok("rank_title"), ButtonKind.Lead) { Name = "Ranking", Clicked = hub.RankingOn },
                },
            },
        });
        Add(new RichLabel(Vars.read_lok("txtRanksHint"), Theme.Small with { Size = 14 }) { TextAlign = Align.Center });
    }
}
