/*
 * Sells recipes that cost donut shards. Fill rebuilds both columns from the player's data: on the
 * left the donut as far as the shards reach, on the right a card for each secret recipe. A card's
 * button leads to BuyRecipe, which checks again, asks the server, syncs the player's data and then
 * shows the reward. A recipe counts as known once the entity storage holds its id, and one known
 * recipe is enough to keep the room open after the shards are spent.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>The food lab's back room: whoever mends a donut of its shards is told a recipe that no professor teaches.</summary>
internal sealed class ShardsShop : PanelPage
{
    public const string Tab = "Shards";

    private readonly Column _shards = new() { Width = 210, Gap = 10, AlignY = Align.Center };
    private readonly Grid _recipes = new(3) { Gap = 10 };
    private readonly OneAtATime _purchase = OneAtATime.Of("secret recipe");

    /// <summary>
    /// Listeners of the static event would otherwise outlive a reset of the game loop.
    /// </summary>
    static ShardsShop() => GameLoop.OnReset(() => Opened = null);

    public ShardsShop(Building lab) : base(lab) =>
        Add(new Row
        {
            Gap = 16,
            Grow = 1,
            Children = { _shards, new ScrollView { AlignY = Align.Stretch, Padding = (4, 4, 16, 4), Children = { _recipes } } },
        });

    /// <summary>The player looks at the secrets.</summary>
    public static event Action? Opened;

    /// <summary>Whether the player has found a shard or heard of them, so that the room means something.</summary>
    public static bool IsOpen =>
        PlayerData.GetValueForID(EntityIds.DonutShards) > 0 || PlayerQuests.StatusOf(QuestIds.Shards) >= QuestStatusE.active || Secrets.Any(IsKnown);

    /// <summary>
    /// A recipe is secret if it has a price in shards. The query runs anew on each use, so it
    /// follows the current definitions.
    /// </summary>
    private static IEnumerable<Recipe> Secrets => Vars.MetaRecipeD.Values.Where(static recipe => recipe.shards > 0);

    protected override void Switched()
    {
        base.Switched();
        // Switched also runs when the page is left, and that must not count as a look at the
        // secrets.
        if (Active)
            Opened?.Invoke();
    }

    protected override void Fill()
    {
        int held = PlayerData.GetValueForID(EntityIds.DonutShards);
        _shards.DestroyChildren();
        _recipes.DestroyChildren();
        // The donut aims at the cheapest recipe still unknown. With 30 and 50 left and 12 shards
        // held, the price is 30 and the share 12 / 30 = 0.4. When none is left, DefaultIfEmpty
        // yields 0, the pattern fails, and neither donut nor count is shown; this also keeps the
        // division from a price of zero.
        if (Secrets.Where(static recipe => !IsKnown(recipe)).Select(static recipe => recipe.shards).DefaultIfEmpty().Min() is > 0 and var price)
        {
            _shards.Add(new MendedDonut(held / (float)price, 190) { AlignX = Align.Center });
            _shards.Add(new Label($"{held.Grouped()} / {price.Grouped()}", Theme.Heading with { Size = 24 }) { TextAlign = Align.Center });
        }
        // All is true for an empty list too, so without any secret recipe the text is the one for
        // all told.
        string offer = Vars.read_lok(Secrets.All(IsKnown) ? "secrets_all_told" : "txtShards");
        _shards.Add(new Label(offer, Theme.Body with { Size = 16 }) { Wraps = true, TextAlign = Align.Center });
        foreach (var recipe in Secrets)
            _recipes.Add(Card(recipe, held));
    }

    private static bool IsKnown(Recipe recipe) => GameEntityStorage.Instance.Get(recipe.id) is not null;

    private Box Card(Recipe recipe, int held)
    {
        var card = new Box { Padding = (8, 10), Gap = 8 };
        // A known recipe shows its product and just the needs still unmet, and has no button. An
        // unknown one hides the product but lists all needs, met or not.
        if (IsKnown(recipe))
        {
            card.Add(Tiles.NamedAndExplained(recipe.product.id, 84, Theme.Body));
            foreach (var need in new RecipeOffer(recipe).Needs.Where(static need => !need.IsMet))
                card.Add(Describe(need));
            return card;
        }
        card.Add(new Icon("question", 84) { AlignX = Align.Center, Opacity = 0.4f });
        // Nobody should pay today for what grows in a month without having been told.
        foreach (var need in new RecipeOffer(recipe).Needs)
            card.Add(Describe(need));
        // The colour and IsAffordable reflect the shards held when the card was built. BuyRecipe
        // reads the count afresh, so a later change is still noticed.
        card.Add(new Button("")
        {
            Name = $"Secret {recipe.id}",
            Buys = $"recipe {recipe.id}",
            Price = recipe.shards,
            PriceIcon = $"{EntityIds.DonutShards}",
            IsAffordable = held >= recipe.shards,
            Grey = held < recipe.shards,
            MinHeight = 46,
            Clicked = () => _purchase.DoInTurn(() => BuyRecipe(recipe)).LogFailure(),
        });
        return card;
    }

    private static Label Describe(Requirement need) =>
        new(EntityNames.AtLevel(need.Id, need.Level), Theme.Small with { Size = 13.5f, Color = need.IsMet ? Theme.Small.Color : Theme.Missing })
        {
            Wraps = true,
            TextAlign = Align.Center,
        };

    /// <summary>The server takes the shards and tells the recipe in one step.</summary>
    private async Task BuyRecipe(Recipe recipe)
    {
        // Asked for already, in a window that was closed before the answer came.
        if (IsKnown(recipe))
            return;
        // Refuses without asking the server, and tells the player how many shards it takes.
        if (PlayerData.GetValueForID(EntityIds.DonutShards) < recipe.shards)
        {
            Refusal.Raise(new("txtNotEnoughShards", EntityIds.DonutShards) { Needed = recipe.shards });
            return;
        }
        // A refusal ends here, before anything is announced or a reward shown.
        if ((await HttpClient.InsertRecipe(recipe.id)).IsRefusal())
        {
            Refusal.Raise(Refusal.Server);
            return;
        }
        ProductionPage.Announce([recipe.id]);
        await PlayerData.SyncEntitesWithServerData("secret recipe");
        // The entity is made for the reward panel; the player's own data comes from the sync
        // above.
        UIController.AtHome(_ => RewardPanelLogic.MakeRewards(
            Vars.read_lok("txtSecretTold"), [new GameEntity(recipe.product.id, 1)], RewardPanelLogic.panelType.discovery));
    }
}
