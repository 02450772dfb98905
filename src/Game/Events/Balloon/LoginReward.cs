using Velmor.Model;
using Velmor.Rules.Definitions;
using Zurazar;

namespace Velmor.Events;

/// <summary>The server's answer about days and balloons.</summary>
public sealed class LoginReward
{
    /// <summary>0, or the beginning of a new day.</summary>
    public int login_time { get; set; }

    /// <summary>When the next balloon comes.</summary>
    public int timestamp { get; set; }

    /// <summary>0: the balloon has not come yet.</summary>
    public int login_prize_id { get; set; }
    public Prize prize { get; set; } = new();
}

/// <summary>What was in a basket or chest. It is the player's already.</summary>
public sealed class Prize
{
    public Item[] items { get; set; } = [];
    public int xp { get; set; }
    public int rubies { get; set; }

    public IReadOnlyList<GameEntity> Things()
    {
        List<GameEntity> things = [.. items.Select(static item => new GameEntity(item.id, item.amount))];
        if (xp > 0)
            things.Add(new(PlayerData.exp, xp));
        if (rubies > 0)
            things.Add(new(PlayerData.rubinID, rubies));
        return things;
    }
}
