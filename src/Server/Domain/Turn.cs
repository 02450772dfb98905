using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>One action of a player at one moment: what every rule needs to decide.</summary>
public sealed class Turn(PlayerState player, GameContent content, DateTimeOffset now) : IHoldings
{
    public PlayerState Player { get; } = player;
    public GameContent Content { get; } = content;
    public int Now { get; } = (int)now.ToUnixTimeSeconds();

    /// <summary>When the player pressed: before now, if the line is slow or was lost meanwhile.</summary>
    public int Asked { get; set; } = (int)now.ToUnixTimeSeconds();

    /// <summary>What gifts and tasks are drawn with.</summary>
    public Random Luck { get; init; } = Random.Shared;

    /// <summary>Those who take part in the action, each as on a turn of their own.</summary>
    public IReadOnlyList<Turn> Others { get; init; } = [];

    public MarketHall Hall { get; init; } = new();

    /// <summary>What the player has before his eyes; null where his program does not say so.</summary>
    internal SeenRecord? Seen { get; set; }

    internal Programs Programs { get; init; } = new();

    /// <summary>For what costs more, or spoils more, with each level: nobody pays there before he has read which one it is by now.</summary>
    /// <param name="place">A building's or a ship's.</param>
    internal Turn HavingSeen(int place) =>
        Seen is not null && Programs.IsBehind(Seen, place) ? throw new Refusal($"another program of the player was at {place}") : this;

    internal void HaveChanged(int place)
    {
        if (Seen is not null)
            Programs.HaveChanged(Seen, Now, place);
    }

    public Building BuildingAt(int location) =>
        Player.Buildings.GetValueOrDefault(location) ?? throw new Refusal($"nothing stands on {location}");

    public Building_Config Definition(Building building) => Definition(building.Id);

    public Building_Config Definition(int building) =>
        Content.Buildings.GetValueOrDefault(building) ?? throw new Refusal($"there is no building {building}");

    public ItemObject Item(int id) =>
        Content.Items.GetValueOrDefault(id) ?? throw new Refusal($"there is no item {id}");

    int IHoldings.Amount(int id) => Holdings.Amount(this, id);

    long IHoldings.AmountOf(params ReadOnlySpan<ItemTypeE> kinds)
    {
        long sum = 0;
        foreach (var (id, amount) in Player.Items)
        {
            if (kinds.Contains(EntityKinds.Of(id)))
                sum += amount;
        }
        return sum;
    }
}
