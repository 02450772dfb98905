using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>What buildings make: by themselves, or piece by piece on the player's order.</summary>
public static class Production
{
    /// <summary>What a building makes by itself.</summary>
    public static Recipe? OwnProduct(Turn turn, Building_Config building) =>
        building.recipe is [var first, ..] ? turn.Content.Recipes.GetValueOrDefault(first.id) : null;

    /// <summary>Whether a finished building of the player makes something, by itself or on an order that the player may give.</summary>
    public static bool CanMake(Turn turn, int product) =>
        turn.Player.Buildings.Values.Where(building => building.FinishedLevels > 0).Select(building => turn.Definition(building))
            .Any(definition => definition.IsPassive()
                ? OwnProduct(turn, definition)?.product.id == product
                : definition.Offers().Any(offer => turn.Player.Recipes.Contains(offer)
                    && turn.Content.Recipes.GetValueOrDefault(offer)?.product.id == product));

    /// <summary>Sets an idle building to work by itself. One that works already goes on undisturbed.</summary>
    public static Building Start(Turn turn, int location, int product)
    {
        var building = turn.BuildingAt(location);
        var definition = turn.Definition(building);
        if (!definition.IsPassive() || OwnProduct(turn, definition)?.product.id != product)
            throw new Refusal($"{building.Id} does not make {product} by itself");
        if (building.Status == BuildingStatus.Idle)
        {
            building.Status = BuildingStatus.Working;
            building.Time = turn.Now;
        }
        return building.Status == BuildingStatus.Working ? building : throw new Refusal("the building is busy");
    }

    /// <param name="id">A recipe of the building, or the product of one.</param>
    /// <param name="rubies">Pay with rubies in place of the ingredients and have it at once.</param>
    public static Building Order(Turn turn, int location, int id, int quantity, bool rubies)
    {
        var building = turn.BuildingAt(location);
        var definition = turn.Definition(building);
        if (definition.type != (int)BuildingTypeE.ActiveProductionBuilding)
            throw new Refusal($"{building.Id} takes no orders");
        if (building.Status != BuildingStatus.Idle)
            throw new Refusal("the building is busy");
        if (quantity < 1 || quantity > turn.Skilled(building.Id).QueueCapacity(building.Level))
            throw new Refusal($"{quantity} pieces do not fit into the queue");

        var recipe = definition.Offers()
            .Select(offer => turn.Content.Recipes.GetValueOrDefault(offer))
            .FirstOrDefault(offer => offer is not null && (offer.id == id || offer.product.id == id))
            ?? throw new Refusal($"{building.Id} does not make {id}");
        bool isCrafted = turn.Content.Units.GetValueOrDefault(recipe.product.id) is { super: true };
        if (!BuildingRules.IsKnown(turn, building.Id, recipe.id, isCrafted))
            throw new Refusal($"recipe {recipe.id} is not known");
        Steps.Require(turn, Requirement.Of(recipe));

        if (isCrafted)
            return Craft(turn, building, recipe, quantity, rubies);

        var product = turn.Item(recipe.product.id);
        if (rubies)
            turn.Take(EntityIds.Rubies, (long)product.price_r * quantity);
        else
            turn.Take(recipe.ingredients.items, quantity);

        var skilled = turn.Skilled(building.Id);
        for (int piece = 1; piece <= quantity; piece++)
            building.Jobs.Add(new Job(product.id, Math.Max(1, recipe.product.amount),
                turn.Now + (rubies ? 0 : (int)skilled.OrderSeconds(product.build_time, piece))));
        building.Status = BuildingStatus.Producing;
        return building;
    }

    /// <summary>A super unit is made at once, of other units. With the first of its kind the player may take it along and raise its level.</summary>
    private static Building Craft(Turn turn, Building barracks, Recipe recipe, int quantity, bool rubies)
    {
        if (rubies)
            throw new Refusal($"{recipe.product.id} cannot be bought");
        turn.Take(recipe.ingredients.items, quantity);
        Deliver(turn, recipe.product.id, quantity);
        turn.GrantTech(recipe.product.id + EntityIds.UnitToTech, 0);
        return barracks;
    }

    /// <summary>Brings finished goods to their store, as far as there is room, and returns them.</summary>
    public static List<Item> Collect(Turn turn, Building building) => building.Status switch
    {
        BuildingStatus.Working => CollectOwn(turn, building, Modifiers.FreeRoom(turn, building)),
        BuildingStatus.Producing => CollectOrdered(turn, building, Modifiers.FreeRoom(turn, building)),
        _ => [],
    };

    /// <summary>
    /// Ends work that runs by itself, unless there is no room for what is made: called off and begun in turn, it would fill
    /// the store beyond all bounds.
    /// </summary>
    public static Building CallOff(Turn turn, Building building)
    {
        if (building.Status == BuildingStatus.Producing)
            throw new Refusal("what was ordered and paid for is not called off");
        if (building.Status == BuildingStatus.Working && Ready(turn, building) > Modifiers.FreeRoom(turn, building))
            throw new Refusal("the store has no room for what is made");
        Stop(turn, building);
        return building;
    }

    /// <summary>Ends work that runs by itself. What is made already is kept, even beyond the store's room.</summary>
    public static void Stop(Turn turn, Building building)
    {
        if (building.Status != BuildingStatus.Working)
            return;
        CollectOwn(turn, building, int.MaxValue);
        building.Status = BuildingStatus.Idle;
    }

    /// <summary>How many pieces a building that works by itself has ready.</summary>
    public static int Ready(Turn turn, Building building)
    {
        var skilled = turn.Skilled(building.Id);
        int buildTime = turn.Item(OwnProduct(turn, skilled.Definition)!.product.id).build_time;
        return BuildingRules.ReadyPieces(turn.Now - building.Time, buildTime, skilled.Speed, skilled.QueueCapacity(building.Level));
    }

    /// <summary>After how many seconds a building that works by itself can hold no more.</summary>
    public static int SecondsToFill(Turn turn, Building building)
    {
        var skilled = turn.Skilled(building.Id);
        return (int)Math.Ceiling(skilled.QueueCapacity(building.Level) * SecondsAPiece(turn, skilled.Definition));
    }

    private static List<Item> CollectOwn(Turn turn, Building building, int room)
    {
        int ready = Ready(turn, building);
        int taken = Math.Min(ready, room);
        if (taken <= 0)
            return [];
        var definition = turn.Definition(building);
        double seconds = SecondsAPiece(turn, definition);
        // The piece in work goes on; a store that was full starts afresh with what had to stay behind.
        bool full = turn.Now - building.Time >= (ready + 1) * seconds;
        building.Time = full
            ? turn.Now - (int)Math.Ceiling((ready - taken) * seconds)
            : building.Time + (int)Math.Ceiling(taken * seconds);
        return [Deliver(turn, OwnProduct(turn, definition)!.product.id, taken)];
    }

    /// <summary>
    /// Brings in an order that is done, however full the store is: else barracks before a full garrison could never grow, and
    /// with them the town hall, and with it the garrison.
    /// </summary>
    public static void BringIn(Turn turn, Building building)
    {
        if (building.Status != BuildingStatus.Producing || building.Jobs.Exists(job => job.End > turn.Now))
            return;
        // Games fetch the experience of what the player has collected himself.
        foreach (var goods in CollectOrdered(turn, building, int.MaxValue))
            Claims.Redeem(turn, EntityIds.Experience, BuildingRules.CollectionXp(goods.id, goods.amount));
    }

    private static List<Item> CollectOrdered(Turn turn, Building building, int room)
    {
        var goods = new List<Item>();
        while (building.Jobs is [var job, ..] && job.End <= turn.Now && job.Amount <= room)
        {
            building.Jobs.RemoveAt(0);
            room -= job.Amount;
            goods.Add(Deliver(turn, job.Id, job.Amount));
            Claims.OpenForCollection(turn, BuildingRules.CollectionXp(job.Id, job.Amount));
        }
        if (building.Jobs.Count == 0)
            building.Status = BuildingStatus.Idle;
        return goods;
    }

    private static Item Deliver(Turn turn, int id, int amount)
    {
        turn.Grant(id, amount);
        Counting.Produced(turn, id, amount);
        return new Item { id = id, name = turn.Content.Items.GetValueOrDefault(id)?.name ?? "", amount = amount };
    }

    private static double SecondsAPiece(Turn turn, Building_Config definition) =>
        Math.Max(1, turn.Item(OwnProduct(turn, definition)!.product.id).build_time) / (double)turn.Skilled(definition.id).Speed;
}
