using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>All spells of the kitchen: the known ones with their spices, the others as a question.</summary>
internal sealed class SpellBookPage : PanelPage
{
    private readonly Column _spells = new() { Gap = 8 };

    public SpellBookPage(Building kitchen) : base(kitchen) => Add(new ScrollView { Children = { _spells } });

    protected override void Fill()
    {
        _spells.DestroyChildren();
        foreach (var recipe in Building.Recepies.Select(RecepiesDataHelper.GetRecipeByID).OfType<Recipe>()
            .OrderByDescending(static recipe => SpellBook.IsDiscovered(recipe.product.id)))
            _spells.Add(new Entry(recipe));
    }

    private sealed class Entry : Box
    {
        public Entry(Recipe recipe)
        {
            int spell = recipe.product.id;
            bool isKnown = SpellBook.IsDiscovered(spell);
            Name = $"Spell {spell}";
            Padding = (10, 8);
            var picture = isKnown ? Tiles.Explained(spell, 64) : Tiles.Of(spell, 64);
            if (isKnown)
                picture.Count = $"x{PlayerData.GetValueForID(spell).Grouped()}";
            else
                (picture.Grey, picture.Opacity) = (true, 0.5f);
            var row = new Row
            {
                Gap = 12,
                Children =
                {
                    picture,
                    new Column
                    {
                        Grow = 1,
                        Gap = 2,
                        AlignY = Align.Center,
                        Children =
                        {
                            new Label(EntityNames.Of(spell), Theme.Heading),
                            new Label(isKnown ? SpellText.Of(spell) : Vars.read_lok("txtUnknownSpell"), Theme.Body) { Wraps = true },
                        },
                    },
                },
            };
            foreach (int spice in SpellBook.SpicesOf(recipe))
                row.Add(isKnown ? Tiles.Explained(spice, 50) : new ItemTile("question", Theme.Sand, 50) { Opacity = 0.4f });
            Add(row);
        }
    }
}
