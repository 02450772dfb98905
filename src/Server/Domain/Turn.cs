using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Server.Storage;

namespace Velmor.Server.Domain;

/// <summary>One action of a player at one moment: what every rule needs to decide.</summary>
public sealed class Turn(PlayerState player, GameContent content, DateTimeOffset now) : IHoldings
{
    public PlayerState Player { get; } = player;
    public GameContent Content { get; } = content;
    public int Now { get; } = (int)now.ToUnixTimeSeconds();

    /// <summary>What gifts and tasks are drawn with.</summary>
    public Random Luck { get; init; } = Random.Shared;

    /// <summary>Those who take part in the action, each as on a turn of their own.</summary>
    public IReadOnlyList<Turn> Others { get; init; } = [];

    public MarketHall Hall { get; init; } = new();

    /// <summary>By whose session the player asks; null where the server acts by itself.</summary>
    public Session? Program { get; set; }

    internal Programs Programs { get; init; } = new();

    /// <summary>What the player sees is not what there is: another program of his has changed it.</summary>
    internal bool IsBehind => Program is not null && Programs.IsBehind(Program);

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
