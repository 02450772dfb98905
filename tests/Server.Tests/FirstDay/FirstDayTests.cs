using Velmor.Players;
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
        Expect("the longest wait in seconds", _player.LongestWait, 0, 45);
        ExpectQuest(FirstKey);
        Expect("the player's level", _player.State.Level, 1, 2);

        _player.Play(50 * Minute);
        Report("1 hour");
        Expect("the longest wait in seconds", _player.LongestWait, 0, Minute);
        ExpectQuest(FoodLab);
        ExpectQuest(FirstGeneral);
        Expect("the player's level", _player.State.Level, 3, 4);
        Expect("the town hall", _player.Turn.FinishedLevels(BuildingIds.Headquarters), 2, 3);

        for (int visit = 0; visit < 4; visit++)
        {
            _player.Sleep(3 * Hour);
            _player.Play(25 * Minute);
        }
        Report("1 day");
        Expect("the player's level", _player.State.Level, 4, 6);
        Expect("the town hall", _player.Turn.FinishedLevels(BuildingIds.Headquarters), 3, 4);
        Expect("the farm", _player.Turn.FinishedLevels(Farm), 2, 4);
        // Troops that the player can train; how many stand ready depends on what the gold went into last.
        int troops = _player.State.Techs.Keys.Count(tech => _player.Turn.Content.Units.ContainsKey(tech - EntityIds.UnitToTech));
        Expect("the number of troops to train", troops, 8, 14);
        Assert.Empty(_player.Aimless);
    }

    [Fact]
    public void Rubies_hurry_the_first_day_but_do_not_skip_it()
    {
        var impatient = new SensiblePlayer(ContentFolder.Game) { IsImpatient = true };
        _player.Play(90 * Minute);
        impatient.Play(90 * Minute);
        foreach (int quest in new[] { SecondHall, FirstGeneral, ThirdHall })
        {
            ExpectQuest(quest);
            Expect($"the second in which rubies bring quest {quest}", impatient.Collected[quest], _player.Collected[quest] * 2 / 3, _player.Collected[quest]);
        }
    }

    private void Expect(string what, int value, int least, int most) =>
        Assert.True(value >= least && value <= most, $"{what} is {value}, not {least} to {most}. {Advice}");

    private void ExpectQuest(int quest) => Assert.True(_player.Collected.ContainsKey(quest), $"Quest {quest} is still to come. {Advice}");

    /// <summary>One quest at another moment moves all that come after it, so whoever added it has to see them all.</summary>
    private string Advice => $"""
        This is after {_player.Second / Minute} minutes.
        A quest that is new or comes sooner also pays sooner, and takes time from others. Let it wait for a later one
        (start_requirements), ask for less or pay less. If the day is better so, change the range here and the curve in content/README.md.
        Quests, as they were collected:
          {string.Join("\n  ", _player.Collected.Select(quest => $"{quest.Value / Minute,4} min  {quest.Key} {_player.Turn.Content.Quests[quest.Key].name}"))}
        """;

    private void Report(string when) => output.WriteLine($"""
        {when}: level {_player.State.Level} with {_player.State.Xp} xp, town hall {_player.Turn.FinishedLevels(BuildingIds.Headquarters)}
          {_player.Turn.Amount(EntityIds.Gold)} gold, {_player.Collected.Count} quests, longest wait {_player.LongestWait} s
          last quests: {string.Join(", ", _player.Collected.TakeLast(5).Select(quest => $"{quest.Key} at {quest.Value} s"))}
          open quests: {string.Join(", ", _player.OpenQuests.Select(quest => $"{quest.id} {quest.name}"))}
          buildings: {string.Join(", ", _player.State.Buildings.Values.Select(building => $"{building.Id} at {building.Level}"))}
        """);
}
