using Velmor.Players;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Server.Domain;
using Zurazar;

namespace Velmor.Server.Tests.FirstDay;

/// <summary>Two months of three visits a day, with every place built that the story leads to. Each player has a luck of his own.</summary>
public class FirstMonthsTests(ITestOutputHelper output)
{
    private const int Minute = 60, Hour = 3600, Day = 24 * Hour;
    private const int Days = 60, Lives = 7;

    private const int LongestLull = 4;

    /// <summary>Days whose gold one may save for the next large building; more would mean that there is nothing to buy.</summary>
    private const int MostSavings = 5;

    /// <summary>The quests that end with a new town hall, or with the last battle for a piece of land, and the day on which they should.</summary>
    private static readonly Dictionary<int, double> s_plan = new()
    {
        [10504] = 3,
        [10091] = 8,
        [10059] = 12,
        [10061] = 22,
        [10062] = 34,
        [10031] = 0.5,
        [10037] = 4,
        [10057] = 17,
        [10485] = 20,
        [10049] = 51,
    };

    [Fact]
    public void There_is_always_something_new_and_nothing_piles_up()
    {
        var lives = new Life[Lives];
        Parallel.For(0, Lives, luck => lives[luck] = Live(luck));
        output.WriteLine(lives[0].Diary);

        // What chance does to one of them is no fault of the game.
        var faults = new List<string>();
        foreach (var (quest, planned) in s_plan)
        {
            double[] days = [.. lives.Select(life => life.Player.Collected.GetValueOrDefault(quest, Days * Day) / (double)Day).Order()];
            output.WriteLine($"{quest}: planned for day {planned}, done on {string.Join(" ", days.Select(static day => $"{day:0.0}"))}");
            // Nobody looks in more often than every few hours.
            if (Math.Abs(days[Lives / 2] - planned) > Math.Max(planned / 5, 0.5))
                faults.Add($"{quest} is done on day {days[Lives / 2]:0.0}, not {planned}");
        }
        Check("the longest wait of the first hour, in minutes", static life => life.FirstWait / (double)Minute, 1);
        Check("the longest time without anything new, in days", static life => life.Lull / (double)Day, LongestLull);
        Check("the most gold held, in days of income", static life => life.Savings, MostSavings);
        Assert.True(faults.Count == 0, string.Join("; ", faults));

        void Check(string what, Func<Life, double> figure, double most)
        {
            double[] figures = [.. lives.Select(figure).Order()];
            output.WriteLine($"{what}: {string.Join(" ", figures.Select(static each => $"{each:0.0}"))}");
            if (figures[Lives / 2] > most)
                faults.Add($"{what}: {figures[Lives / 2]:0.0}, not {most}");
        }
    }

    private static Life Live(int luck)
    {
        var player = new SensiblePlayer(ContentFolder.Game, luck);
        var diary = new List<string>();
        player.Play(Hour);
        int firstWait = player.LongestWait;
        diary.Add($"first hour: {string.Join(", ", player.Collected.Select(quest => $"{quest.Key} at {quest.Value / Minute}:{quest.Value % Minute:00}"))}");

        diary.Add("day  level  hall  deck  quests  held, and a day's average in and out");
        double savings = 0;
        for (int day = 1; day <= Days; day++)
        {
            for (int visit = 0; visit < 3; visit++)
            {
                player.Play(20 * Minute, patience: Minute);
                player.Sleep(3 * Hour);
            }
            player.Sleep(Day - player.Second % Day + 10 * Hour);
            savings = Math.Max(savings, player.Turn.Amount(EntityIds.Gold) / Math.Max(4_000.0, player.Ledger.AWeek(day - 1, EntityIds.Gold).In));
            if (day is 1 or 2 or 3 || day % 7 == 0 || day == Days)
                diary.Add(Report(player, day));
        }
        var (from, to) = player.News.Zip(player.News.Skip(1)).MaxBy(pair => pair.Second - pair.First);
        diary.Add($"longest time without anything new: day {from / (double)Day:0.0} to {to / (double)Day:0.0}");
        diary.Add($"daily tasks by kind: {string.Join(", ", player.TasksDone.Select(kind => $"{(EventType)kind.Key} {kind.Value}"))}");
        diary.Add($"quests by day: {string.Join(", ", player.Collected.Skip(60).Select(quest => $"{quest.Key} on {quest.Value / (double)Day:0.0}"))}");
        diary.Add($"still open: {string.Join(", ", player.OpenQuests.Select(quest => $"{quest.id} {quest.name}"))}");
        return new(player, string.Join('\n', diary), firstWait, to - from, savings);
    }

    private static string Report(SensiblePlayer player, int day)
    {
        string money = string.Join("; ", Ledger.Currencies.Select(currency =>
        {
            var (earned, spent) = day < 7 ? player.Ledger.Of(day - 1, currency.Id) : player.Ledger.AWeek(day - 1, currency.Id);
            return $"{currency.Name} {player.Turn.Amount(currency.Id)} (+{earned} -{spent})";
        }));
        return $"{day,3}  {player.State.Level,5}  {player.Turn.FinishedLevels(BuildingIds.Headquarters),4}  "
            + $"{player.Deck,4:0.0}  {player.Collected.Count,6}  {money}";
    }

    /// <param name="FirstWait">The longest wait of the first hour, in seconds.</param>
    /// <param name="Lull">The longest time without anything new, in seconds.</param>
    /// <param name="Savings">The most gold that lay idle, in days of income.</param>
    private sealed record Life(SensiblePlayer Player, string Diary, int FirstWait, int Lull, double Savings);
}
