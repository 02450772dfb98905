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

    /// <summary>The town hall that stands after these evenings: coming once a day takes no longer than coming three times.</summary>
    private const int Hall = 5;

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    public void Each_evening_there_is_something_to_choose_from(int minutes)
    {
        int[][] thin = new int[Lives][];
        int[] halls = new int[Lives];
        Parallel.For(0, Lives, luck =>
        {
            var player = new SensiblePlayer(ContentFolder.Game, luck) { Pace = SecondsADeed };
            for (int evening = 0; evening < Evenings; evening++)
            {
                player.Play(minutes * Minute, patience: SecondsADeed);
                player.Sleep(Day - player.Second % Day);
            }
            // Built overnight, it has to be opened.
            player.Play(MostMinutes * Minute, patience: SecondsADeed);
            halls[luck] = player.Turn.FinishedLevels(BuildingIds.Headquarters);
            thin[luck] = [.. Enumerable.Range(0, Evenings).Select(evening => player.Thin.GetValueOrDefault(evening) / Minute)];
        });
        output.WriteLine($"town halls after {Evenings} evenings: {string.Join(" ", halls)}");
        foreach (int[] life in thin)
            output.WriteLine($"minutes with fewer than two quests: {string.Join(" ", life)}");
        Assert.All(thin, static life => Assert.All(life, static evening => Assert.InRange(evening, 0, MostMinutes)));
        Assert.All(halls, static hall => Assert.True(hall >= Hall, $"Town hall {hall} stands, not yet {Hall}"));
    }
}
