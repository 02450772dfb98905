namespace Velmor.Server.Tests;

/// <summary>Who waits for whom. An action is written as whoever asked for it and those whom it concerns as well.</summary>
public sealed class TurnOrderTests
{
    /// <summary>All that have begun end together; then come the next.</summary>
    [Theory]
    // Whoever asks for much waits for himself, and not the one whom he names in between.
    [InlineData("a a a ab b b", "a+b a+b a ab")]
    [InlineData("a a a ba b", "a ba a+b a")]
    // One's own goes before what others want, but not again and again.
    [InlineData("a ba ca da a a", "a ba a ca a da")]
    // Nobody is kept while somebody else is waited for.
    [InlineData("c abc b a bc", "c+b abc a+bc")]
    [InlineData("a b ab ba", "a+b ab ba")]
    [InlineData("aa a", "aa a")]
    public async Task Nobody_waits_for_what_another_wants_for_himself(string asked, string done)
    {
        var order = new TurnOrder();
        var actions = asked.Split(' ').Select(action => (Name: action, Turn: order.Enter(action[0], action[1..].Select(static other => (int)other)))).ToList();
        List<string> rounds = [];
        while (actions.FindAll(static action => action.Turn.IsCompleted) is [_, ..] begun)
        {
            rounds.Add(string.Join('+', begun.Select(static action => action.Name)));
            actions.RemoveAll(begun.Contains);
            foreach (var (_, turn) in begun)
                (await turn).Dispose();
        }
        Assert.Equal(done, string.Join(' ', rounds));
    }

    [Fact]
    public async Task A_thousand_actions_at_once_meet_nobody_twice_and_all_end()
    {
        var order = new TurnOrder();
        int[] inside = new int[6];
        await Task.WhenAll(Enumerable.Range(0, 1000).Select(number => Task.Run(async () =>
        {
            int[] players = [.. new[] { number % 6, number * 7 % 5, number * 3 % 4 }.Distinct()];
            using var place = await order.Enter(players[0], players[1..]);
            Assert.All(players, player => Assert.Equal(1, Interlocked.Increment(ref inside[player])));
            await Task.Yield();
            Assert.All(players, player => Assert.Equal(0, Interlocked.Decrement(ref inside[player])));
        })));
    }
}
