using Velmor.Players;
using Velmor.Rules.Entities;
using Velmor.Server.Domain;
using Zurazar;

namespace Velmor.Server.Tests.FirstDay;

/// <summary>Two months of three visits a day, with every place built that the story leads to. Each player has a luck of his own.</summary>
public class FirstMonthsTests(ITestOutputHelper output)
{
    private const int Minute = 60, Hour = 3600, Day = 24 * Hour;
    private const int Days = 60, Lives = 12;

    private const int LongestLull = 4;

    /// <summary>Days whose gold one may save for the next large building; more would mean that there is nothing to buy.</summary>
    private const int MostSavings = 5;

    /// <summary>Who is not there after all these days is late, also for what is planned close to their end.</summary>
    private const int Never = 2 * Days * Day;

    /// <summary>
    /// The quests that end with a new town hall, a new key or the last battle for a piece of land, and the day on which they
    /// should. The day on which somebody begins is day 1.
    /// </summary>
    private static readonly Dictionary<int, int> s_plan = new()
    {
        [10504] = 3,
        [10091] = 8,
        [10059] = 12,
        [10061] = 22,
        [10062] = 34,
        [10031] = 1,
        [10037] = 4,
        [10057] = 16,
        [10485] = 20,
        [10049] = 51,
    };

    [Fact]
    public void There_is_always_something_new_and_nothing_piles_up()
    {
        var lives = new Life[Lives];
        Parallel.For(0, Lives, luck => lives[luck] = Live(luck));
        output.WriteLine(lives[0].Diary);

        var faults = new List<string>();
        foreach (var (quest, day) in s_plan)
        {
            // Day 3 begins two days after the start. Nobody looks in more often than every few hours.
            double middle = day - 0.5, leeway = Math.Max(day / 5.0, 0.5);
            Check($"days until {quest} is done, planned for day {day}", life => life.Player.Collected.GetValueOrDefault(quest, Never) / (double)Day,
                middle - leeway, middle + leeway);
        }
        Check("the longest wait of the first hour, in minutes", static life => life.FirstWait / (double)Minute, 0, 1);
        Check("the longest time without anything new, in days", static life => life.Lull / (double)Day, 0, LongestLull);
        Check("the most gold held, in days of income", static life => life.Savings, 0, MostSavings);
        Assert.True(faults.Count == 0, string.Join("; ", faults));

        void Check(string what, Func<Life, double> figure, double least, double most)
        {
            double[] figures = [.. lives.Select(figure).Order()];
            // What chance does to one of them is no fault of the game. The others count together: some buy the last key before
            // the seventh town hall and some after it, so whoever is in the middle may change by days for a handful of gold.
            double usual = figures[1..^1].Average();
            output.WriteLine($"{what}: {usual:0.0} ({least:0.0} to {most:0.0}) of {string.Join(" ", figures.Select(static each => $"{each:0.0}"))}");
            if (usual < least || usual > most)
                faults.Add($"{what}: {usual:0.0}, not {least:0.0} to {most:0.0}");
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
