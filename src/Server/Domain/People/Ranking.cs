using Velmor.Rules.Records;
using Velmor.Server.Storage;

namespace Velmor.Server.Domain;

/// <summary>
/// The league. Until there are many players, rivals fill it: each has a strength of its own and good and bad days, so
/// that the table moves from day to day.
/// </summary>
public static class Ranking
{
    /// <summary>Most rivals are for beginners; the first few still have something to teach after months.</summary>
    private const int Strong = 2400, Masters = 12000;

    private static readonly string[] s_rivals =
    [
        "Captain Crumble", "Brave Basil", "Madam Marrow", "Salty Pete", "Granny Gravy", "Baron Biscuit", "Lady Leek", "Old Pickle",
        "Sir Simmer", "Chilli Charlie", "Princess Peel", "Doctor Dumpling", "Uncle Udon", "Spicy Sue", "Big Bagel", "Nutmeg Ned",
        "Ginger Jo", "Count Custard", "Saffron Sam", "Little Lentil", "Wild Waffle", "Miss Mustard", "Toffee Tom", "Honey Hana",
        "Pepper Pia", "Quick Quiche", "Rosemary Ray", "Sleepy Soup", "Tiny Truffle", "Vanilla Vic", "Windy Wasabi", "Plum Polly",
        "Jolly Jam", "Kind Kiwi", "Lucky Lime", "Noodle Nan", "Olive Otto", "Bold Beet", "Crispy Cleo", "Daring Dill",
    ];

    public static PvpUsersResponse For(Turn turn, IEnumerable<PublicRecord> players, int top, int around)
    {
        // A record is written after the answer; the player's own standing must be that of now.
        var me = new PublicRecord(turn.Player.Id, turn.Player.Name, "",
            turn.Player.Statistics.Points, turn.Player.Statistics.Won, turn.Player.Statistics.Lost);
        var table = players.Where(player => player.Id != me.Id).Append(me).Concat(RivalsOn(turn.Now / 86400))
            .OrderByDescending(player => player.Points).ThenBy(player => player.Id).ToList();
        int mine = table.IndexOf(me);
        return new PvpUsersResponse
        {
            top = Rows(0, top),
            user_h = Rows(Math.Max(0, mine - around), Math.Min(mine, around)),
            user_l = Rows(mine + 1, around),
            user = Rows(mine, 1)[0],
        };

        List<PvpUser> Rows(int from, int count) => [.. table.Skip(from).Take(count).Select((player, index) => new PvpUser
        {
            username = player.Name,
            rank = from + index + 1,
            match_won = player.Won,
            match_lost = player.Lost,
            match_points = player.Points,
        })];
    }

    private static IEnumerable<PublicRecord> RivalsOn(int day) => s_rivals.Select((name, index) =>
    {
        double strength = (double)(s_rivals.Length - index) / s_rivals.Length;
        double form = Math.Sin(day * (0.3 + index % 7 * 0.11) + index);
        int points = (int)(Strong * strength * strength + Masters * Math.Pow(strength, 12) + 40 * form + 40);
        // Nobody has points without a win.
        return new PublicRecord(-1 - index, name, "", points, (int)Math.Ceiling(points / 18.0), points / 45);
    });
}
