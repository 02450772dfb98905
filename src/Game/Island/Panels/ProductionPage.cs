using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>The recipes that a building knows, and the order that is put together or in work.</summary>
internal sealed class ProductionPage : PanelPage
{
    /// <summary>Recipes that are seen at once; with more there is a bar to scroll.</summary>
    private const int InSight = 9;

    /// <summary>Recipes beside one another, once there are many.</summary>
    private const int LongColumns = 3;

    /// <summary>Recipes learned since their building was last opened.</summary>
    private static readonly HashSet<int> s_learned = [];

    /// <summary>Recipes that a page has shown. A lab tells of its find when it is next opened, which may be long after the first harvest.</summary>
    private static readonly HashSet<int> s_seen = [];

    private readonly ProductionOrder _order;
    private readonly HashSet<int> _news = [];
    private ListView<RecipeOffer, RecipeCell> _recipes = null!;
    private Column _side = null!;
    private Widget? _content;
    private QueueBox? _queue;
    private int _newPlace;

    static ProductionPage()
    {
        GameLoop.OnReset(s_learned.Clear);
        GameLoop.OnReset(s_seen.Clear);
    }

    public ProductionPage(Building building) : base(building)
    {
        _order = new ProductionOrder(building);
        _news.UnionWith(_order.Recipes.Select(static recipe => recipe.Id).Where(s_learned.Remove));
        _newPlace = Array.FindIndex(_order.Recipes, recipe => _news.Contains(recipe.Id));
        LayOut();
    }

    /// <summary>Anew for a recipe that is found while the page lies open; the order stays as it is.</summary>
    private void LayOut()
    {
        int columnsBefore = _content is null ? 0 : _recipes.Columns;
        s_seen.UnionWith(_order.Recipes.Select(static recipe => recipe.Id));
        // The fewer there are, the more room each has for its picture.
        var (columns, height) = _order.Recipes.Length switch { <= 2 => (1, 196), <= 4 => (2, 196), <= 6 => (2, 133), _ => (LongColumns, 124) };
        Edges padding = (7, 7, _order.Recipes.Length > InSight ? 14 : 7, 7);
        // Whoever has scrolled through a long list stays where he is.
        if (columns == columnsBefore && columns == LongColumns)
        {
            (_recipes.Padding, _recipes.Items) = (padding, _order.Recipes);
            return;
        }
        _content?.Destroy();
        _side = new() { Width = 318, AlignY = Align.Stretch };
        _recipes = new ListView<RecipeOffer, RecipeCell>(height, Show)
        {
            Columns = columns,
            Gap = 9,
            Padding = padding,
            Items = _order.Recipes,
            NameOf = RecipeCell.NameOf,
            AlignY = Align.Stretch,
        };
        Add(_content = _order.Recipes.Length == 0 && Awaited() is { } awaited ? awaited : new Row { Gap = 12, Grow = 1, Children = { _recipes, _side } });
    }

    /// <summary>Marks recipes as new until their building has been opened, but none that it has shown already.</summary>
    public static void Announce(IEnumerable<int> recipes) => s_learned.UnionWith(recipes.Except(s_seen));

    /// <summary>What a building can make since it was last opened; 0 for nothing new.</summary>
    public static int NewsOf(Building building) =>
        s_learned.Count == 0 ? 0 : RecepiesDataHelper.GetIDProductByRecipeID(building.Recepies.FirstOrDefault(s_learned.Contains));

    /// <summary>Puts a product on the table, if it is made here: whoever was led to it need not look for it.</summary>
    public void Choose(int product)
    {
        int place = Array.FindIndex(_order.Recipes, recipe => recipe.Product == product && recipe.MissingBuilding is null);
        if (place < 0 || !_order.SelectProduct(_order.Recipes[place]))
            return;
        _newPlace = -1;
        _recipes.GoTo(place);
        Refresh();
    }

    protected override void Fill()
    {
        var known = _order.Recipes;
        if (_order.Learn())
        {
            // Its lab may tell of it only once this window has closed, when it has been seen.
            _news.UnionWith(_order.Recipes.Except(known).Select(static recipe => recipe.Id));
            s_learned.ExceptWith(_news);
            LayOut();
        }
        if (_order.Selected is null && Building.state == Building.State.Idle && _order.Recipes.FirstOrDefault(IsLikely) is { } first)
            _order.SelectProduct(first);
        _recipes.Refresh();
        _side.DestroyChildren();
        _queue = null;
        if (Building.state == Building.State.ActiveProducing)
            _side.Add(_queue = new QueueBox(Building));
        else if (_order.Selected is not null)
            _side.Add(new OrderBox(_order, Refresh) { Grow = 1 });
    }

    protected override void Tick()
    {
        _queue?.Refresh();
        // What is new is marked only this once, and mostly stands at the end of a long list.
        if (_newPlace >= InSight)
            _recipes.GoTo(_newPlace);
        _newPlace = -1;
    }

    /// <summary>A new house may stand long before its first recipe is found: tells of the first, and leads to who finds it.</summary>
    private Column? Awaited()
    {
        var (dish, tech) = Building.Definition.recipe.Select(static offer => RecepiesDataHelper.GetIDProductByRecipeID(offer.id))
            .Select(static product => (product, tech: Connections.MissingTech(product))).FirstOrDefault(static found => found.tech != 0);
        int lab = Connections.PlaceOf(tech);
        return lab == 0 ? null : new Column
        {
            Gap = 14,
            Margin = (30, 50, 30, 0),
            Children =
            {
                Tiles.Explained(dish, 160),
                new Label(string.Format(Vars.read_lok("txtNoRecipeYet"), EntityNames.Of(lab)), Theme.Heading) { Wraps = true, TextAlign = Align.Center },
                new WayButton(() => Ways.Show(lab)) { Width = 200, AlignX = Align.Center },
            },
        };
    }

    /// <summary>What was made last is wanted again more often than anything else.</summary>
    private bool IsLikely(RecipeOffer recipe) =>
        recipe.MissingBuilding is null && (Building.currentProductID == 0 || recipe.Product == Building.currentProductID);

    private void Show(RecipeCell cell, RecipeOffer recipe)
    {
        cell.Show(recipe, recipe == _order.Selected, _news.Contains(recipe.Id));
        cell.Clicked = () =>
        {
            UiRoot.Sound?.Invoke("defaultclick");
            if (_order.SelectProduct(recipe))
                Refresh();
        };
    }
}
