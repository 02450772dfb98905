/*
 * Checks OneAtATime, which runs one piece of work after another. The tests hold the first work
 * open with a TaskCompletionSource, let others queue up behind it and step the game loop, as the
 * waiting ones go on with its frames. Who has asked is told by the session and the village in
 * PlayerData.
 */
using Velmor.Engine.Scenes;
using Velmor.Model;
using Zurazar;

namespace Velmor.Game.Tests.Model;

public sealed class WorkTests : PlayerFixture
{
    [Fact]
    public async Task What_has_failed_can_be_tried_again()
    {
        var button = new OneAtATime();
        await Assert.ThrowsAsync<InvalidDataException>(() => button.Do(static () => throw new InvalidDataException()));
        int done = 0;
        await button.Do(() => Task.FromResult(++done));
        Assert.Equal(1, done);
    }

    [Fact]
    public void What_waits_is_done_in_the_order_in_which_it_was_asked_for()
    {
        var (button, first, done) = (new OneAtATime(), new TaskCompletionSource(), new List<int>());
        var all = new List<Task> { button.Do(() => first.Task, 0) };
        for (int turn = 1; turn <= 4; turn++)
        {
            // The loop has a single turn variable, so without a copy the late works would all add
            // 5.
            int own = turn;
            all.Add(button.Do(() => Task.Run(() => done.Add(own)), own));
            GameLoop.Step(0.02);
        }
        first.SetResult();
        Assert.True(GameLoop.StepUntil(() => all.All(static work => work.IsCompleted)));
        Assert.Equal([1, 2, 3, 4], done);
    }

    [Theory]
    [InlineData(12, 1)]
    [InlineData(13, 0)]
    public void What_waited_when_somebody_signed_in_is_done_if_it_was_he_who_had_asked(int village, int expected)
    {
        PlayerData.PlayerBaseID = 12;
        var (button, first, done) = (new OneAtATime(), new TaskCompletionSource(), 0);
        _ = button.Do(() => first.Task);
        // This is asked for as village 12. The new session with village 0 then stands for a
        // sign-in whose player is not known yet, and the work has to wait until he is.
        var next = button.DoInTurn(() => Task.FromResult(++done));
        (HttpClient.Session, PlayerData.PlayerBaseID) = ("another", 0);
        first.SetResult();
        GameLoop.Step(1);
        GameLoop.Step(1);
        Assert.Equal(0, done);
        PlayerData.PlayerBaseID = village;
        Assert.Null(Run(() => next));
        Assert.Equal(expected, done);
        // Whether the waiting work was done or dropped, the queue has to be free for the next.
        Run(() => button.DoInTurn(() => Task.FromResult(++done)));
        Assert.Equal(expected + 1, done);
    }
}
