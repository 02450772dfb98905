using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

/// <summary>A player of the small game, acting at any second after the village was founded.</summary>
public sealed class TestVillage
{
    private static readonly GameContent Content = GameContent.Load(TestServer.SmallGame);
    private static readonly DateTimeOffset Founded = new(2030, 1, 1, 0, 0, 0, TimeSpan.Zero);

    public TestVillage() => NewGame.FoundVillage(new Turn(Player, Content, Founded), Content.ReadStart<StartVillage>("settled"));

    public PlayerState Player { get; } = new() { Id = 1001 };

    public Turn At(int second)
    {
        var turn = new Turn(Player, Content, Founded.AddSeconds(second));
        Settlement.Settle(turn);
        return turn;
    }

    /// <summary>Seconds after the founding.</summary>
    public static int Second(int time) => time - (int)Founded.ToUnixTimeSeconds();

    /// <summary>Puts a finished building on a slot.</summary>
    public Building Place(int id, int location, int level = 0)
    {
        var building = new Building { Id = id, Location = location, Level = level };
        Player.Buildings[location] = building;
        return building;
    }
}
