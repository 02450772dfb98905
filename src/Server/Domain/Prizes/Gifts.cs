using System.Text.Json.Serialization;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Server.Domain;

/// <summary>What balloons, chests and the wheel may bring: the authored file <c>gifts.json</c>. One entry of a list is drawn.</summary>
public sealed class Gifts
{
    public const int BalloonSeconds = 4 * 3600;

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

    private static Gift Give(Turn turn, Gift[] gifts)
    {
        Gift[] possible = [.. gifts.Where(gift => gift.After == 0 || turn.Player.Quests.GetValueOrDefault(gift.After) is { Collected: true })];
        var gift = possible[turn.Luck.Next(possible.Length)];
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
    [JsonPropertyName("xp")] public int Xp { get; init; }
    [JsonPropertyName("rubies")] public int Rubies { get; init; }
    [JsonPropertyName("items")] public Item[] Items { get; init; } = [];
}
