using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>The spell kitchen's stove: any two spices may be tried, one of each kind.</summary>
internal sealed class SpellProduce : PanelPage
{
    private readonly ProductionOrder _order;
    private readonly SpiceCard[] _cards;
    private readonly Column _side = new() { Width = 318, AlignY = Align.Stretch, Gap = 8 };
    private QueueBox? _queue;

    public SpellProduce(Building kitchen) : base(kitchen)
    {
        _order = new ProductionOrder(kitchen);
        _cards = [.. kitchen.Recepies.Select(RecepiesDataHelper.GetRecipeByID).OfType<Rules.Definitions.Recipe>()
            .SelectMany(SpellBook.SpicesOf).Distinct().Order().Select(id => new SpiceCard(id))];
        var shelves = new Row { Gap = 10, Grow = 1, AlignY = Align.Stretch };
        foreach (var kind in _cards.GroupBy(static card => SpellBook.KindOf(card.ID)))
        {
            var shelf = new Box(BoxLook.Inset) { Grow = 1, AlignY = Align.Stretch, Gap = 9, Padding = (8, 12) };
            foreach (var card in kind)
            {
                card.Clicked = () => SelectSpice(card.ID);
                shelf.Add(card);
            }
            shelves.Add(shelf);
        }
        Add(new Row { Gap = 12, Grow = 1, Children = { shelves, _side } });
    }

    /// <summary>The chosen spice of each kind; 0 for none.</summary>
    public int[] SelectedSpicesArr { get; } = new int[2];

    /// <summary>Puts a spice into the cauldron, in place of another one of its kind; a chosen one comes out again.</summary>
    public void SelectSpice(int pID)
    {
        ref int chosen = ref SelectedSpicesArr[SpellBook.KindOf(pID)];
        chosen = chosen == pID ? 0 : pID;
        AudioContorller.PlayPlusClickSound();
        if (_order.Recipes.FirstOrDefault(recipe => SelectedSpicesArr.All(spice => recipe.Ingredients.Any(item => item.id == spice))) is { } spell)
            _order.SelectProduct(spell);
        else
            _order.Unselect();
        Refresh();
    }

    protected override void Fill()
    {
        foreach (var card in _cards)
            card.Refresh(SelectedSpicesArr.Contains(card.ID));
        _side.DestroyChildren();
        _queue = null;
        if (Building.state == Building.State.ActiveProducing)
        {
            _side.Add(_queue = new QueueBox(Building));
            return;
        }
        var spell = _order.Selected;
        bool isKnown = spell is not null && SpellBook.IsDiscovered(spell.Product);
        _side.Add(new Cauldron(SelectedSpicesArr, spell?.Product ?? 0));
        if (spell is null)
        {
            _side.Add(new Label(Vars.read_lok("txtChooseSpices"), Theme.Body with { Size = 17 }) { Wraps = true, TextAlign = Align.Center, Margin = (10, 20) });
            return;
        }
        _side.Add(new Label(isKnown ? spell.Name : Vars.read_lok("txtUnknownSpell"), Theme.Heading with { Size = 21 }) { TextAlign = Align.Center });
        _side.Add(new Label(isKnown ? SpellText.Of(spell.Product) : "", Theme.Small with { Size = 13.5f })
        {
            Wraps = true,
            TextAlign = Align.Center,
            MaxLines = 3,
            Grow = 1,
        });
        _side.Add(new TimeNeeded(_order.Seconds, 16) { AlignX = Align.Center });
        _side.Add(new OrderControls(_order, Refresh));
    }

    protected override void Tick() => _queue?.Refresh();
}
