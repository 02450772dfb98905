using System.Text.Json;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Social;

/// <summary>The table of all players: the best ones, and those around the player.</summary>
public sealed class PvPelo : Panel
{
    private const int Best = 10, Around = 3;

    private PvPelo(PvpUsersResponse ranks) : base(Vars.read_lok("rank_title"))
    {
        Width = 920;
        int division = UIController.LeagueOf(ranks.user.match_points);
        var best = new Column { Gap = 4, Children = { new Label(Vars.read_lok("rank_best"), Theme.Heading) { TextAlign = Align.Center } } };
        foreach (var user in ranks.top)
            best.Add(new PvPeloCard(user, isOwn: user.rank == ranks.user.rank));
        var around = new Column { Gap = 4 };
        foreach (var user in ranks.user_h)
            around.Add(new PvPeloCard(user));
        around.Add(new PvPeloCard(ranks.user, isOwn: true));
        foreach (var user in ranks.user_l)
            around.Add(new PvPeloCard(user));
        if (ranks.user_l.Count == 0)
        {
            around.Add(new Row
            {
                Margin = (8, 16, 8, 0),
                Children =
                {
                    Speaker.Of(Character.GeneralGreen).Portrait(92),
                    new Label(Vars.read_lok("rank_last"), Theme.Body with { Size = 16 }) { Grow = 1, Wraps = true },
                },
            });
        }
        Add(new Row
        {
            Gap = 16,
            Children =
            {
                new Box(BoxLook.Inset) { Grow = 1, Padding = 12, AlignY = Align.Stretch, Children = { best } },
                new Box(BoxLook.Inset)
                {
                    Grow = 1,
                    Padding = 12,
                    Gap = 10,
                    AlignY = Align.Stretch,
                    Children = { Division(ranks.user, division), around },
                },
            },
        });
    }

    public static async Task OpenRankPanel(UIController hub)
    {
        try
        {
            var ranks = Read(await HttpClient.GetPvpRank(Best, Around) ?? "");
            if (hub.Exists())
                hub.Show(() => new PvPelo(ranks));
        }
        catch (JsonException error)
        {
            Log.Error(error, "ranking");
        }
    }

    /// <summary>Reads the server's answer. Places are counted here, from the player's own.</summary>
    internal static PvpUsersResponse Read(string answer)
    {
        var ranks = GameJson.Read<PvpUsersResponse>(answer);
        ranks.user_h = [.. ranks.user_h.OrderByDescending(static user => user.match_points)];
        ranks.user_l = [.. ranks.user_l.OrderByDescending(static user => user.match_points)];
        foreach (var (place, user) in ranks.top.Index())
            user.rank = place + 1;
        foreach (var (place, user) in ranks.user_h.Index())
            user.rank = ranks.user.rank - ranks.user_h.Count + place;
        foreach (var (place, user) in ranks.user_l.Index())
            user.rank = ranks.user.rank + 1 + place;
        return ranks;
    }

    private static Row Division(PvpUser user, int division)
    {
        var facts = new Column
        {
            Grow = 1,
            Gap = 3,
            Children =
            {
                new Label(Vars.read_lok($"rank_division_{division}"), Theme.Heading with { Size = 19 }),
                new Label(string.Format(Vars.read_lok("rank_points"), user.match_points.Grouped()), Theme.Body with { Size = 15 }),
            },
        };
        if (division < UIController.LeagueStarts.Length)
        {
            int from = division == 0 ? 0 : UIController.LeagueStarts[division - 1], to = UIController.LeagueStarts[division];
            facts.Add(new ProgressBar((user.match_points - from) / (float)(to - from), Theme.Gold)
            {
                Height = 22,
                Text = string.Format(Vars.read_lok("rank_next"), (to - user.match_points).Grouped()),
            });
        }
        return new() { Gap = 14, Children = { new RankSign(RankKind.League, 78) { Rank = division }, facts } };
    }
}
