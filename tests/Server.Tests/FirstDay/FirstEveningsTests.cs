using Velmor.Players;
using Velmor.Rules.Entities;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests.FirstDay;

/// <summary>People take their time over each deed, and have half an hour or an hour in the evening.</summary>
public class FirstEveningsTests(ITestOutputHelper output)
{
    private const int Minute = 60, Day = 24 * 60 * Minute;
    private const int Evenings = 9, Lives = 3, SecondsADeed = 12;

    /// <summary>For how many minutes of an evening there may be fewer than two quests to choose from.</summary>
    private const int MostMinutes = 10;

    /// <summary>The town hall that opens the harbour. Coming once a day takes hardly longer to it than coming three times.</summary>
    private const int HarbourHall = 5;

    /// <param name="minutes">How long an evening is.</param>
    /// <param name="harbour">After how many evenings the harbour opens at the latest.</param>
    [Theory]
    [InlineData(30, 10)]
    [InlineData(60, 9)]
    public void Each_evening_there_is_something_to_choose_from(int minutes, int harbour)
    {
        int[][] thin = new int[Lives][];
        int[] halls = new int[Lives];
        Parallel.For(0, Lives, luck =>
        {
            var player = new SensiblePlayer(ContentFolder.Game, luck) { Pace = SecondsADeed };
            for (int evening = 0; evening <= harbour; evening++)
            {
                player.Sleep(evening * Day - player.Second);
                player.Play(minutes * Minute, patience: SecondsADeed);
            }
            halls[luck] = player.Turn.FinishedLevels(BuildingIds.Headquarters);
            thin[luck] = [.. Enumerable.Range(0, Evenings).Select(evening => player.Thin.GetValueOrDefault(evening) / Minute)];
        });
        output.WriteLine($"town halls after {harbour} evenings: {string.Join(" ", halls)}");
        foreach (int[] life in thin)
            output.WriteLine($"minutes with fewer than two quests: {string.Join(" ", life)}");
        Assert.All(thin, static life => Assert.All(life, static evening => Assert.InRange(evening, 0, MostMinutes)));
        Assert.All(halls, static hall => Assert.True(hall >= HarbourHall, $"Town hall {hall} stands, not yet {HarbourHall}"));
    }
}
