using Velmor.Game.Tests.Model;
using Zurazar;

namespace Velmor.Game.Tests.Events;

public sealed class DailyEventTests : PlayerFixture
{
    private const int Flour = 211;

    [Theory]
    [InlineData(3, 3, 10)]
    [InlineData(5, 0, 5)]
    [InlineData(7, 2, 5)]
    [InlineData(12, 5, 5)]
    public void Progress_counts_from_the_start_unless_there_was_more_then(int held, int gained, int needed)
    {
        var record = NewRecord();
        Put(record, Flour, held);
        Assert.Null(Synchronise(record));
        var daily = DailyEvent.DailyEventFromBulk(new()
        {
            event_type = "item",
            stop_requirements = new() { items = [new() { id = Flour, amount = 10 }] },
            state = new() { items = [new() { id = Flour, amount = 5 }] },
        }, counter: 1)!;
        Assert.Equal((gained, needed), (daily.Gained, daily.Needed));
    }
}
