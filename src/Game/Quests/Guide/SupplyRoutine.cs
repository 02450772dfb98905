using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Tutorials;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Quests;

/// <summary>A way that leads on to what is missing for it: takes it where it is ready, and has it made where it is not.</summary>
internal abstract partial class SupplyRoutine : GuideRoutine
{
    /// <summary>So many presses on "+" are a lesson; more are work.</summary>
    private const int FewPieces = 4;

    /// <summary>Until then an order has begun or was refused.</summary>
    protected const double OrderSeconds = 3;

    /// <summary>The quest that teaches to order a full load.</summary>
    private const int FullLoad = 10443;

    private Building? _emptied;

    /// <summary>Where the last thing was ordered, or is in work.</summary>
    protected Building? Maker { get; private set; }

    /// <summary>
    /// Has something made, or first what it takes: goods, a recipe, a building or its next level. A line tells what that
    /// is good for.
    /// </summary>
    /// <param name="amount">How many pieces are wanted.</param>
    /// <param name="button">Pays for the order.</param>
    /// <param name="wanted">What all this is for, the nearest first.</param>
    protected IEnumerable<GuideStep> Make(int product, int amount, string button = "Produce", params int[] wanted)
    {
        List<int> goals = [.. wanted];
        // What is ready or in work already need not be made once more.
        if (!IsMade(product))
        {
            foreach (var step in ReadyFor(Price(product, amount)).Distinct().ToArray().SelectMany(Take))
                yield return step;
            while (MakerOf(product) is not null && MissingOf(product, amount) is { } missing && !goals.Contains(product))
            {
                goals.Insert(0, product);
                (product, amount) = (missing.Id, missing.Missing - Coming(missing.Id));
                if (amount <= 0)
                    break;
            }
        }
        if ((amount > 0 ? MakerOf(product) : Making(product).First()) is not { } maker)
        {
            foreach (var step in Enable(product, [.. goals]))
                yield return step;
            yield break;
        }
        if (maker.QueueBalance > 0)
        {
            foreach (var step in Take(maker))
                yield return step;
            if (maker.currentProductID == product)
                yield break;
        }
        Maker = maker;
        if (maker.Work is { } work)
        {
            // Whoever has just taken the first pieces did as he was shown: a refusal would sound like the answer to that.
            if (maker != _emptied)
                Refuse(work.Blocks("missingProduce_4"));
            yield break;
        }
        Explain(product, goals);
        foreach (var step in Order(maker, product, Math.Min(Math.Min(amount, maker.QueueCapacity), Math.Max(1, Possible(product))), button))
            yield return step;
    }

    /// <summary>
    /// Takes what a building has ready. With a storehouse that is full and cannot grow, something there is used up first:
    /// the player would else be sent from one full place to the other.
    /// </summary>
    protected IEnumerable<GuideStep> Take(Building ready)
    {
        if (Outlet.For(ready) is { } outlet)
        {
            Notices.Show($"{Vars.read_lok("txtStorageFull")} {Vars.read_lok("txtReminderUseUp")}", $"{BuildingIds.MainStorage}", NoticeSeconds);
            foreach (var step in Order(outlet.Maker, outlet.Product, outlet.Pieces, "Produce"))
                yield return step;
        }
        yield return IslandTargets.Ready(ready);
        _emptied = ready;
    }

    private IEnumerable<GuideStep> Order(Building maker, int product, int pieces, string button)
    {
        yield return Open(maker);
        // Else whoever presses the green button at once makes what lies on the table, and his way is gone.
        (Modals.Top as BuildingPanel)?.Choose(product);
        yield return Press($"Recipe {product}", brings: $"Order {product}");
        bool isMany = pieces > FewPieces || pieces == maker.QueueCapacity && pieces > 2;
        if (isMany)
        {
            if (Quest.Id == FullLoad)
                MiniNPCcharacter.instance?.StartScenario2();
            yield return Press("Most");
        }
        for (int piece = 2; piece <= pieces && !isMany; piece++)
            yield return Press("Plus", brings: $"Quantity {piece}");
        yield return Press(button);
        double latest = Time.RealNow + OrderSeconds;
        yield return new() { Until = () => maker.Work is not null || maker.QueueBalance > 0 || Time.RealNow > latest };
    }

    /// <summary>"Wheat › Flour › Dough": why the player is led to something that the quest does not name.</summary>
    protected static void Explain(int first, IReadOnlyCollection<int> goals)
    {
        if (goals.Count > 0)
            Notices.Show(string.Join(" › ", goals.Prepend(first).Select(EntityNames.Of)), $"{first}", NoticeSeconds);
    }

    /// <summary>Takes goods that wait in the buildings and belong to a price, then has made what is still missing.</summary>
    protected IEnumerable<GuideStep> Supply(Cost[] price, params int[] wanted)
    {
        foreach (var step in ReadyFor(price).Distinct().ToArray().SelectMany(Take))
            yield return step;
        if (ToMake(price) is not { } missing)
            yield break;
        foreach (var step in Make(missing.Id, missing.Missing, wanted: wanted))
            yield return step;
    }

    /// <summary>What has to be made before a price can be paid, first what nobody works on; nothing for what comes by itself, with time.</summary>
    protected static Cost? ToMake(Cost[] price) => price
        .Where(static cost => !cost.IsMet && (MakerOf(cost.Id) is { } maker ? !maker.Definition.IsPassive() : IsMakeable(cost.Id)))
        .OrderBy(static cost => Coming(cost.Id) >= cost.Missing).FirstOrDefault();

    /// <summary>What is missing for a load. A place that stands idle need not wait for all of a large one.</summary>
    private static Cost? MissingOf(int product, int amount)
    {
        var maker = MakerOf(product);
        int load = Math.Min(amount, maker?.QueueCapacity ?? amount);
        var price = Price(product, load);
        return ToMake(load > FewPieces && maker is { Work: null } && Possible(product) > 0 ? [.. price.Where(static cost => !IsWorthABeginning(cost))] : price);
    }

    /// <summary>Half of what is wanted, or as much as comes at once.</summary>
    private static bool IsWorthABeginning(Cost cost) =>
        cost.Held * 2 >= cost.Amount || MakerOf(cost.Id) is { } source && cost.Held >= source.QueueCapacity;

    /// <summary>How many pieces the stores are good for.</summary>
    private static int Possible(int product) => Price(product, 1).Select(static cost => cost.Held / cost.Amount).DefaultIfEmpty(int.MaxValue).Min();

    /// <summary>
    /// One that has it ready, or is free, or will be. Nothing while the player does not know how it is made, or while every
    /// such building is too small.
    /// </summary>
    private static Building? MakerOf(int product) => BuildingsController.spawnedBuildings
        .Where(building => building.FinishedLevels > 0 && building.Recepies.Any(recipe => IsUsable(building, recipe, product)))
        .OrderBy(building => building.currentProductID == product && building.QueueBalance > 0 ? 0 : building.Work is null ? 1 : 2)
        .ThenByDescending(building => building.currentProductID == product ? building.QueueBalance : 0).FirstOrDefault();

    private static bool IsUsable(Building building, int recipe, int product) =>
        RecepiesDataHelper.GetRecipeByID(recipe) is { } definition && definition.product.id == product
        && (building.Definition.IsPassive() || building.Id == BuildingIds.SpellKitchen || GameEntityStorage.Instance.Get(recipe) is not null)
        && new RecipeOffer(definition).MissingBuilding is null;

    /// <summary>Whether some building makes it, once it stands and the player knows how.</summary>
    private static bool IsMakeable(int thing) => thing != EntityIds.Gold && RecepiesDataHelper.GetBuildingIDByProductID(thing) != 0;

    private static IEnumerable<Building> Making(int product) => BuildingsController.spawnedBuildings
        .Where(building => building.currentProductID == product && (building.QueueBalance > 0 || building.Work is { Kind: WorkKind.Production }));

    /// <summary>Pieces that are ready or in work.</summary>
    private static int Coming(int product) => Making(product).Sum(static building => building.TimeStamps.Count);

    private static bool IsMade(int product) =>
        MakerOf(product) is { } maker && maker.currentProductID == product && (maker.QueueBalance > 0 || maker.Work is not null);

    private static IEnumerable<Building> ReadyFor(Cost[] price) => price.Where(static cost => !cost.IsMet).SelectMany(static cost =>
        MakerOf(cost.Id) is not { } maker ? []
        : maker.QueueBalance > 0 && maker.currentProductID == cost.Id ? IsWorthTheWay(maker, cost) ? [maker] : []
        : ReadyFor(Price(cost.Id, cost.Missing)));

    /// <summary>What fills by itself is never empty for long: nobody is sent for a handful that changes nothing.</summary>
    private static bool IsWorthTheWay(Building maker, Cost cost) =>
        !maker.Definition.IsPassive() || maker.QueueBalance >= cost.Missing || maker.QueueBalance * 2 >= maker.QueueCapacity;

    /// <summary>Gold is left out: it stands on the button, which says itself what to do about it.</summary>
    private static Cost[] Price(int product, int pieces) => RecepiesDataHelper.GetRecipeByID(RecepiesDataHelper.GetRecipeIDByProductID(product)) is { } recipe
        ? Cost.Of(recipe.ingredients.items.Where(static item => item.id != EntityIds.Gold), pieces) : [];
}
