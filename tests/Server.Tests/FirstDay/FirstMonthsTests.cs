using Velmor.Players;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Server.Domain;
using Zurazar;

namespace Velmor.Server.Tests.FirstDay;

/// <summary>Two months of three visits a day, with every place built that the story leads to.</summary>
public class FirstMonthsTests(ITestOutputHelper output)
{
    private const int Minute = 60, Hour = 3600, Day = 24 * Hour;
    private const int Days = 60;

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
        [10031] = 2,
        [10037] = 4,
        [10057] = 17,
        [10485] = 20,
        [10049] = 51,
    };

    private readonly SensiblePlayer _player = new(GameContent.Load(ContentFolder.Path));

    [Fact]
    public void There_is_always_something_new_and_nothing_piles_up()
    {
        _player.Play(Hour);
        output.WriteLine(
            $"first hour: {string.Join(", ", _player.Collected.Select(quest => $"{quest.Key} at {quest.Value / Minute}:{quest.Value % Minute:00}"))}");
        Assert.InRange(_player.LongestWait, 0, Minute);

        output.WriteLine("day  level  hall  deck  quests  held, and a day's average in and out");
        for (int day = 1; day <= Days; day++)
        {
            for (int visit = 0; visit < 3; visit++)
            {
                _player.Play(20 * Minute, patience: Minute);
                _player.Sleep(3 * Hour);
            }
            _player.Sleep(Day - _player.Second % Day + 10 * Hour);
            Assert.InRange(_player.Turn.Amount(EntityIds.Gold), 0, Math.Max(20_000, MostSavings * _player.Ledger.AWeek(day - 1, EntityIds.Gold).In));
            if (day is 1 or 2 or 3 || day % 7 == 0 || day == Days)
                Report(day);
        }
        var (from, to) = _player.News.Zip(_player.News.Skip(1)).MaxBy(pair => pair.Second - pair.First);
        output.WriteLine($"longest time without anything new: day {from / (double)Day:0.0} to {to / (double)Day:0.0}");
        output.WriteLine($"daily tasks by kind: {string.Join(", ", _player.TasksDone.Select(kind => $"{(EventType)kind.Key} {kind.Value}"))}");
        output.WriteLine($"quests by day: {string.Join(", ", _player.Collected.Skip(60).Select(quest => $"{quest.Key} on {quest.Value / (double)Day:0.0}"))}");
        output.WriteLine($"still open: {string.Join(", ", _player.OpenQuests.Select(quest => $"{quest.id} {quest.name}"))}");
        Assert.InRange(to - from, 0, LongestLull * Day);
        foreach (var (quest, planned) in s_plan)
        {
            // Nobody looks in more often than every few hours.
            double day = _player.Collected[quest] / (double)Day;
            Assert.True(Math.Abs(day - planned) <= Math.Max(planned / 5, 0.5), $"{quest} is done on day {day:0.0}, not {planned}");
        }
    }

    private void Report(int day)
    {
        string money = string.Join("; ", Ledger.Currencies.Select(currency =>
        {
            var (earned, spent) = day < 7 ? _player.Ledger.Of(day - 1, currency.Id) : _player.Ledger.AWeek(day - 1, currency.Id);
            return $"{currency.Name} {_player.Turn.Amount(currency.Id)} (+{earned} -{spent})";
        }));
        output.WriteLine(
            $"{day,3}  {_player.State.Level,5}  {_player.Turn.FinishedLevels(BuildingIds.Headquarters),4}  "
            + $"{_player.Deck,4:0.0}  {_player.Collected.Count,6}  {money}");
    }
}
