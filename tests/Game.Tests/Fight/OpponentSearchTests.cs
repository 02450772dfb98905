using messages;
using Velmor.LaneFight;
using Zurazar;

namespace Velmor.Game.Tests.Fight;

public sealed class OpponentSearchTests
{
    [Theory]
    [InlineData("Ben", "Ben")]
    [InlineData("Anna", null)]
    [InlineData("", null)]
    public void Nobody_is_sent_against_himself_or_nobody(string opponent, string? found) =>
        Assert.Equal(found, OpponentSearch.Read(Serializer.Serialize(new MatchmakerMatchResponseT { OpponentName = opponent }), "Anna")?.OpponentName);
}
