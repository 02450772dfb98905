using Velmor.Events;
using Zurazar;

namespace Velmor.Game.Tests.Events;

public class WheelTurnTests
{
    [Theory]
    [InlineData(0, 60, -1800)]
    [InlineData(4, 60, -1560)]
    [InlineData(4, 144, -1560)]
    [InlineData(2, 7, -1680)]
    public void The_wheel_rests_on_the_slice_that_was_drawn_at_any_frame_rate(int slice, int framesASecond, float rest)
    {
        var turn = new WheelTurn(slice);
        int frames = 0;
        for (; !turn.IsOver; frames++)
        {
            float before = turn.Angle;
            turn.Step(1f / framesASecond);
            Assert.InRange(before - turn.Angle, 0, 300f / framesASecond + 0.01f);
        }
        Assert.Equal(rest + 0.5f, turn.Angle);
        Assert.InRange(frames / (float)framesASecond, 8, 13);
    }

    [Fact]
    public void A_pool_gives_each_of_its_things_once_and_no_more_than_it_has()
    {
        var pool = new RewardPool { name = "two", pool = [new(1), new(2)] };
        Assert.Equal(("Automatically Created Pool", 2), (RewardPool.GetRewards(3, pool).name, pool.pool.Count));
        Assert.Equal([1, 2], RewardPool.GetRewards(2, pool).pool.Select(reward => reward.id).Order());
        Assert.Empty(pool.pool);
    }
}
