using System.Text.Json.Serialization;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Server.Domain;

/// <summary>What balloons, chests and the wheel may bring: the authored file <c>gifts.json</c>. One entry of a list is drawn.</summary>
public sealed class Gifts
{
    public const int BalloonSeconds = 4 * 3600;

    /// <summary>What gold is multiplied by, for each town hall: what delights a beginner is nothing to a grown village.</summary>
    [JsonPropertyName("gold_growth")] public int[] GoldGrowth { get; init; } = [];

    [JsonPropertyName("balloon")] public Gift[] Balloon { get; init; } = [];

    /// <summary>By the token that opens the chest.</summary>
    [JsonPropertyName("chests")] public Dictionary<int, Gift[]> Chests { get; init; } = [];

    /// <summary>The slices of the wheel, each with the things of which it brings one.</summary>
    [JsonPropertyName("wheel")] public Item[][] Wheel { get; init; } = [];

    /// <returns>Nothing while the balloon is still on its way.</returns>
    public Gift? TakeBalloon(Turn turn)
    {
        if (turn.Now < turn.Player.NextBalloon || Balloon.Length == 0)
            return null;
        turn.Player.NextBalloon = turn.Now + BalloonSeconds;
        return Give(turn, Balloon);
    }

    public Gift OpenChest(Turn turn, int token)
    {
        var contents = Chests.GetValueOrDefault(token) ?? throw new Refusal($"{token} opens no chest");
        turn.Take(token, 1);
        return Give(turn, contents);
    }

    private Gift Give(Turn turn, Gift[] gifts)
    {
        int hall = Math.Max(1, turn.FinishedLevels(BuildingIds.Headquarters));
        Gift[] possible = [.. gifts.Where(gift => gift.IsFor(hall)
            && (gift.After == 0 || Quests.IsCollected(turn, gift.After)))];
        var drawn = possible[turn.Luck.Next(possible.Length)];
        int growth = GoldGrowth.Length == 0 ? 1 : GoldGrowth[Math.Min(hall, GoldGrowth.Length) - 1];
        var gift = new Gift
        {
            Xp = drawn.Xp,
            Rubies = drawn.Rubies,
            Items = [.. drawn.Items.Select(item =>
                item.id == EntityIds.Gold ? new Item { id = item.id, name = item.name, amount = item.amount * growth } : item)],
        };
        turn.AddExperience(gift.Xp);
        turn.Grant(EntityIds.Rubies, gift.Rubies);
        foreach (var item in gift.Items)
            turn.Grant(item.id, item.amount);
        return gift;
    }
}

public sealed class Gift
{
    /// <summary>The quest that must be collected first, or the player would not know what to do with it; 0 for none.</summary>
    [JsonPropertyName("after")] public int After { get; init; }
    /// <summary>The first and the last town hall at which it is drawn; 0 for any.</summary>
    [JsonPropertyName("from_hall")] public int FromHall { get; init; }
    [JsonPropertyName("to_hall")] public int ToHall { get; init; }
    [JsonPropertyName("xp")] public int Xp { get; init; }
    [JsonPropertyName("rubies")] public int Rubies { get; init; }
    [JsonPropertyName("items")] public Item[] Items { get; init; } = [];

    public bool IsFor(int hall) => hall >= FromHall && (ToHall == 0 || hall <= ToHall);
}
