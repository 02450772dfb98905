namespace Zurazar;

/// <summary>A fight; the amount is its status.</summary>
public class FightItem(int id, int amount = 0) : GameEntity(id, amount)
{
    public int fightType { get; set; }

    protected override string Members => $"{base.Members},\"fightType\":{fightType}";
}
