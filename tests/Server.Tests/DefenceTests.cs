using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public sealed class DefenceTests
{
    private const int Onions = 6101, Place = 13008, OtherPlace = 13010;

    private readonly TestVillage _village = new();

    private int Held => _village.Player.Items[Onions];

    [Fact]
    public void A_guard_stays_in_the_garrisons_count_and_can_stand_only_once()
    {
        _village.Player.Items[Onions] = 2;
        Defence.Place(_village.At(1), Place, Onions, 1);
        Defence.Place(_village.At(1), OtherPlace, Onions, 1);
        Assert.Equal((2, 0), (Held, Defence.Free(_village.At(1), Onions)));
        Assert.Throws<Refusal>(() => Defence.Place(_village.At(1), 13003, Onions, 1));
        for (int i = 0; i < 2; i++)
            Defence.Clear(_village.At(1), Place);
        Assert.Equal((2, 1), (Held, Defence.Free(_village.At(1), Onions)));
    }

    [Fact]
    public void Whoever_is_spent_no_longer_stands_guard()
    {
        _village.Player.Items[Onions] = 3;
        Defence.Place(_village.At(1), Place, Onions, 1);
        Defence.Place(_village.At(1), OtherPlace, Onions, 1);
        _village.At(1).Take(Onions, 1);
        Assert.Equal(2, Defence.GuardsOfVillage(_village.At(1)));
        _village.At(1).Take(Onions, 1);
        Assert.Equal(1, Defence.GuardsOfVillage(_village.At(1)));
    }

    [Theory]
    [InlineData(13201, false)]
    [InlineData(13201, true)]
    [InlineData(13209, true)]
    [InlineData(13301, true)]
    [InlineData(13006, true)]
    public void Ships_have_places_of_their_own(int location, bool hasShip)
    {
        if (hasShip)
            _village.Player.Ships[2] = new Ship();
        var placing = Record.Exception(() => Defence.Place(_village.At(1), location, Onions, 1));
        Assert.Equal(hasShip && location == 13201, placing is null);
    }
}
