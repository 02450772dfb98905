using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

/// <summary>A player of the small game, acting at any second after the village was founded.</summary>
public sealed class TestVillage
{
    private static readonly GameContent s_content = GameContent.Load(TestServer.SmallGame);
    private static readonly DateTimeOffset s_founded = new(2030, 1, 1, 0, 0, 0, TimeSpan.Zero);

    public TestVillage() => NewGame.FoundVillage(new Turn(Player, s_content, s_founded), s_content.ReadStart<StartVillage>("settled"));

    public PlayerState Player { get; } = new() { Id = 1001 };

    public Turn At(int second)
    {
        var turn = new Turn(Player, s_content, s_founded.AddSeconds(second));
        Settlement.Settle(turn);
        return turn;
    }

    /// <summary>Seconds after the founding.</summary>
    public static int Second(int time) => time - (int)s_founded.ToUnixTimeSeconds();

    /// <summary>Puts a finished building on a slot.</summary>
    public Building Place(int id, int location, int level = 0)
    {
        var building = new Building { Id = id, Location = location, Level = level };
        Player.Buildings[location] = building;
        return building;
    }
}
