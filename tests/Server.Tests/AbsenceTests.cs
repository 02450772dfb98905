using Microsoft.Extensions.Time.Testing;

namespace Velmor.Server.Tests;

public sealed class AbsenceTests
{
    /// <summary>Of each fight to which he was called, whether he came; then the minutes before he is called to another.</summary>
    [Theory]
    [InlineData("yes", 0)]
    [InlineData("no", 1)]
    [InlineData("no no no", 4)]
    [InlineData("no no yes", 0)]
    [InlineData("no no yes no", 1)]
    [InlineData("no no no no no no no no no no", 64)]
    public void Who_lets_others_wait_waits_longer_each_time(string fights, int minutes)
    {
        const int Player = 7, Other = 8;
        var clock = new FakeTimeProvider();
        var absences = new Absences(clock);
        foreach (string hasCome in fights.Split(' '))
            absences.Note(Player, hasCome == "yes");

        Assert.False(absences.Keeps(Other));
        for (int minute = 0; minute < minutes; minute++)
        {
            Assert.True(absences.Keeps(Player));
            clock.Advance(TimeSpan.FromMinutes(1));
        }
        Assert.False(absences.Keeps(Player));
    }
}
