using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Social;
using Velmor.Ui;

namespace Velmor.Game.Tests.Social;

public sealed class RankingTests
{
    [Theory]
    [InlineData(0, 0)]
    [InlineData(150, 0)]
    [InlineData(151, 1)]
    [InlineData(300, 1)]
    [InlineData(301, 2)]
    [InlineData(550, 2)]
    [InlineData(551, 3)]
    [InlineData(1000, 3)]
    [InlineData(1001, 4)]
    public void A_division_begins_with_its_first_point(int points, int division) => Assert.Equal(division, UIController.LeagueOf(points));

    [Theory]
    [InlineData(1, 0, 3)]
    [InlineData(2, 1, 3)]
    [InlineData(20, 3, 0)]
    public void Places_run_through_the_player_without_a_gap(int own, int above, int below)
    {
        var ranks = PvPelo.Read(GameJson.Write(new PvpUsersResponse
        {
            user = new() { rank = own, match_points = 50 },
            // Some servers list the nearest first.
            user_h = [.. Enumerable.Range(1, above).Select(static i => new PvpUser { match_points = 50 + i })],
            user_l = [.. Enumerable.Range(1, below).Select(static i => new PvpUser { match_points = 50 - i })],
        }));
        PvpUser[] shown = [.. ranks.user_h, ranks.user, .. ranks.user_l];
        Assert.Equal(Enumerable.Range(own - above, shown.Length), shown.Select(static user => user.rank));
        Assert.Equal(shown.Select(static user => user.match_points).OrderDescending(), shown.Select(static user => user.match_points));
    }
}
