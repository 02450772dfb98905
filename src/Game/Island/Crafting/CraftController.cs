using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;

namespace Velmor.Island;

/// <summary>The super units that the barracks craft of others, the next ones first.</summary>
internal sealed class CraftController : PanelPage
{
    public const string Tab = "Super troopers";

    private readonly Column _cards = new() { Gap = 10 };
    private readonly ScrollView _view;

    static CraftController() => GameLoop.OnReset(() => Opened = null);

    public CraftController(Building barracks) : base(barracks) => Add(_view = new ScrollView { Children = { _cards } });

    /// <summary>The player looks at what can be crafted.</summary>
    public static event Action? Opened;

    /// <summary>Whether the barracks are large enough for the first of them.</summary>
    public static bool IsOpenIn(Building building) => RecipesOf(building).Any(static recipe => new RecipeOffer(recipe).MissingBuilding is null);

    /// <summary>Turns to this page and to the unit, if it is one that is crafted here.</summary>
    public void Choose(int unit)
    {
        if (RecipesOf(Building).All(recipe => recipe.product.id != unit))
            return;
        UiRoot.Find(Tab)?.Click();
        if (_cards.SelfAndDescendants().OfType<CraftElement>().FirstOrDefault(card => card.Product == unit) is { } found)
            _view.BringIntoView(found);
    }

    protected override void Switched()
    {
        base.Switched();
        if (Active)
            Opened?.Invoke();
    }

    protected override void Fill()
    {
        _cards.DestroyChildren();
        if (BusyRow.In(Building) is { } busy)
            _cards.Add(new Box(BoxLook.Inset) { Children = { busy } });
        foreach (var recipe in RecipesOf(Building).OrderBy(static recipe => new RecipeOffer(recipe).MissingBuilding?.Level ?? 0))
            _cards.Add(new CraftElement(Building, recipe));
    }

    private static IEnumerable<Recipe> RecipesOf(Building building) => building.Recepies
        .Select(RecepiesDataHelper.GetRecipeByID).OfType<Recipe>()
        .Where(static recipe => UnitHelper.GetUnitById(recipe.product.id) is { super: true });
}
