namespace Zurazar;

/// <summary>An entity id with an amount: what a player holds, wins, pays or has reached.</summary>
public class GameEntity(int id, int amount = 0)
{
    public int ID { get; set; } = id;

    public int Amount { get; set; } = amount;
}
