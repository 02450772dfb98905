using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>The troops and spells that the player has; a troop shows its strengths and can rise in level.</summary>
internal sealed class GarrisonPage : PanelPage
{
    private readonly Grid _troops = new(3) { Gap = 9 };
    private readonly Column _side = new() { Width = 318, AlignY = Align.Stretch };
    private readonly Label _room = new("", Theme.Heading) { TextAlign = Align.Center };
    private int _selected;

    public GarrisonPage(Building garrison) : base(garrison)
    {
        Add(new Row
        {
            Gap = 12,
            Grow = 1,
            Children = { new Column { Grow = 1, AlignY = Align.Stretch, Children = { _room, new ScrollView { Padding = (10, 12, 16, 4), Children = { _troops } } } }, _side },
        });
    }

    protected override void Fill()
    {
        var kinds = GameEntityStorage.Instance.Get().Where(IsTroop).OrderBy(held => EntityKinds.Of(held.ID) == ItemTypeE.SPELL).ToArray();
        if (_selected == 0)
            _selected = kinds.FirstOrDefault()?.ID ?? 0;
        _room.Text = $"{Store.Held(EntityIds.Garrison).Grouped()} / {(new UpgradeRequirements(Building).Capacity?.Now ?? 0).Grouped()}";
        _troops.DestroyChildren();
        foreach (var kind in kinds)
        {
            var card = TroopCards.OfOwn(kind.ID);
            (card.Name, card.IsSelected, card.AlignX, card.Clicked) = ($"Troop {kind.ID}", kind.ID == _selected, Align.Center, () => Select(kind.ID));
            _troops.Add(card);
        }
        _side.DestroyChildren();
        if (_selected != 0)
            _side.Add(new TroopBox(_selected) { Grow = 1 });
    }

    private static bool IsTroop(GameEntity held) => held.Amount > 0 && EntityKinds.Of(held.ID) is (ItemTypeE.UNIT or ItemTypeE.SPELL);

    private void Select(int id)
    {
        UiRoot.Sound?.Invoke("InfoAudio");
        _selected = id;
        Refresh();
    }

    private sealed class TroopBox : Box
    {
        public TroopBox(int id) : base(BoxLook.Inset)
        {
            Name = $"About {id}";
            Padding = 12;
            Gap = 4;
            var picture = Tiles.Explained(id, 68, $"x{PlayerData.GetValueForID(id).Grouped()}");
            picture.Name = "Unit info";
            Add(new Row
            {
                Gap = 10,
                Children =
                {
                    picture,
                    new Label(EntityNames.Of(id), Theme.Heading with { Size = 20 }) { Wraps = true, MaxLines = 2, Grow = 1 },
                },
            });
            if (EntityKinds.Of(id) != ItemTypeE.UNIT)
            {
                Add(new Label(SpellText.Of(id), Theme.Body with { Size = 16 }) { Wraps = true, Margin = (0, 8, 0, 0) });
                return;
            }
            Add(new TroopGrowth(id) { Grow = 1 });
        }
    }
}
