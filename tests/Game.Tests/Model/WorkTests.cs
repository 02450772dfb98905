using Velmor.Model;

namespace Velmor.Game.Tests.Model;

public sealed class WorkTests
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
}
