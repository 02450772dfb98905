namespace Zurazar;

/// <summary>
/// An entity id with a signed amount: what the player owns or has reached, or one line of a price, a reward, a request.
/// Entities are equal when their ids are.
/// </summary>
public class GameEntity(int id, int amount = 0)
{
    public int ID { get; set; } = id;
    public int Amount { get; set; } = amount;

    /// <summary>The members of the text form, which the server reads too.</summary>
    protected virtual string Members => $"\"ID\":{ID},\"Amount\":{Amount}";

    public override bool Equals(object? obj) => obj is GameEntity other && other.ID == ID;

    public override int GetHashCode() => ID;

    public override string ToString() => "{" + Members + "}";
}
