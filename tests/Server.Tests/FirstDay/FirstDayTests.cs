using Velmor.Players;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests.FirstDay;

/// <summary>The curve that content/README.md aims at.</summary>
public class FirstDayTests(ITestOutputHelper output)
{
    private const int Minute = 60, Hour = 3600;
    private const int Farm = 1005, FirstKey = 10480, FoodLab = 10014, FirstGeneral = 10156, SecondHall = 10017, ThirdHall = 10150;

    private readonly SensiblePlayer _player = new(ContentFolder.Game);

    [Fact]
    public void The_first_day_neither_stalls_nor_runs_away()
    {
        _player.Play(10 * Minute);
        Report("10 minutes");
        Assert.InRange(_player.LongestWait, 0, 45);
        Assert.Contains(FirstKey, _player.Collected.Keys);
        Assert.InRange(_player.State.Level, 1, 2);

        _player.Play(50 * Minute);
        Report("1 hour");
        Assert.InRange(_player.LongestWait, 0, Minute);
        Assert.Contains(FoodLab, _player.Collected.Keys);
        Assert.Contains(FirstGeneral, _player.Collected.Keys);
        Assert.InRange(_player.State.Level, 3, 4);
        Assert.InRange(_player.Turn.FinishedLevels(BuildingIds.Headquarters), 2, 3);

        for (int visit = 0; visit < 4; visit++)
        {
            _player.Sleep(3 * Hour);
            _player.Play(25 * Minute);
        }
        Report("1 day");
        Assert.InRange(_player.State.Level, 4, 6);
        Assert.InRange(_player.Turn.FinishedLevels(BuildingIds.Headquarters), 3, 4);
        Assert.InRange(_player.Turn.FinishedLevels(Farm), 2, 4);
        // Troops that the player can train; how many stand ready depends on what the gold went into last.
        Assert.InRange(_player.State.Techs.Keys.Count(tech => _player.Turn.Content.Units.ContainsKey(tech - EntityIds.UnitToTech)), 8, 14);
        Assert.Empty(_player.Aimless);
    }

    [Fact]
    public void Rubies_hurry_the_first_day_but_do_not_skip_it()
    {
        var impatient = new SensiblePlayer(ContentFolder.Game) { IsImpatient = true };
        _player.Play(90 * Minute);
        impatient.Play(90 * Minute);
        foreach (int quest in new[] { SecondHall, FirstGeneral, ThirdHall })
            Assert.InRange(impatient.Collected[quest], _player.Collected[quest] * 2 / 3, _player.Collected[quest]);
    }

    private void Report(string when) => output.WriteLine($"""
        {when}: level {_player.State.Level} with {_player.State.Xp} xp, town hall {_player.Turn.FinishedLevels(BuildingIds.Headquarters)}
          {_player.Turn.Amount(EntityIds.Gold)} gold, {_player.Collected.Count} quests, longest wait {_player.LongestWait} s
          last quests: {string.Join(", ", _player.Collected.TakeLast(5).Select(quest => $"{quest.Key} at {quest.Value} s"))}
          open quests: {string.Join(", ", _player.OpenQuests.Select(quest => $"{quest.id} {quest.name}"))}
          buildings: {string.Join(", ", _player.State.Buildings.Values.Select(building => $"{building.Id} at {building.Level}"))}
        """);
}
