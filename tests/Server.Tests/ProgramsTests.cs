using Velmor.Rules.Records;

namespace Velmor.Server.Tests;

public sealed class ProgramsTests
{
    /// <summary>Say the day's present, which it asks for before the island shows.</summary>
    [Fact]
    public void What_a_game_does_while_it_opens_is_no_news_to_it()
    {
        var programs = new Programs(before: 1000, last: Guid.NewGuid(), now: 5000);
        var opening = new SeenRecord(Guid.NewGuid(), 0);
        var open = opening with { Read = programs.Read() };
        programs.HaveChanged(opening, now: 6);
        Assert.False(programs.IsBehind(open));
        Assert.True(programs.IsBehind(open with { Program = Guid.NewGuid() }));
    }
}
