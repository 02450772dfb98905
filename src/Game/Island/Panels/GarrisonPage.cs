using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>The player's troops and spells, and the troops to come; a troop shows its strengths and can rise in level.</summary>
internal sealed class GarrisonPage : PanelPage
{
    private const float CardWidth = 93;

    private readonly Grid _troops = new(3) { Gap = 9 };
    private readonly Column _side = new() { Width = 318, AlignY = Align.Stretch };
    private readonly Label _room = new("", Theme.Heading) { TextAlign = Align.Center };
    private readonly Label _more = new("", Theme.Small) { TextAlign = Align.Center };
    private int _selected;

    public GarrisonPage(Building garrison) : base(garrison)
    {
        Add(new Row
        {
            Gap = 12,
            Grow = 1,
            Children =
            {
                new Column
                {
                    Grow = 1,
                    AlignY = Align.Stretch,
                    Children = { _room, _more, new ScrollView { Padding = (10, 12, 16, 4), Children = { _troops } } },
                },
                _side,
            },
        });
    }

    /// <summary>Shows a troop to whoever was led to it.</summary>
    public void Choose(int kind)
    {
        if (EntityKinds.Of(kind) != ItemTypeE.UNIT)
            return;
        _selected = kind;
        Refresh();
    }

    protected override void Fill()
    {
        var troops = UnitController.PlayersUnits.ToLookup(UnitController.IsResearched);
        // A troop whose last card went into its own training is still there, and those to come are something to look forward to.
        int[] kinds = [.. troops[true], .. Vars.MetaSpellsD.Keys.Order().Where(static spell => PlayerData.GetValueForID(spell) > 0), .. troops[false]];
        if (_selected == 0)
            _selected = kinds.FirstOrDefault();
        int room = Store.Capacity(BuildingIds.Garrison);
        _room.Text = Fill(room);
        _more.Text = Store.CapacityFor(BuildingIds.Barracks) is var troopRoom && troopRoom > room ? $"{Vars.read_lok("tabTroops")}: {Fill(troopRoom)}"
            : Store.CapacityFor(BuildingIds.SpellKitchen) is var spellRoom && spellRoom > room ? $"{Vars.read_lok("fight_spells")}: {Fill(spellRoom)}"
            : "";
        _more.Active = _more.Text.Length > 0;
        _troops.DestroyChildren();
        foreach (int kind in kinds)
            _troops.Add(new Column { Gap = 3, AlignX = Align.Center, Margin = (0, 0, 0, 7), Children = { CardOf(kind), Stock(kind) } });
        _side.DestroyChildren();
        if (_selected != 0)
            _side.Add(new TroopBox(_selected) { Grow = 1 });
    }

    private static string Fill(int room) => $"{Store.Held(BuildingIds.Garrison).Grouped()} / {room.Grouped()}";

    private Card CardOf(int kind)
    {
        var card = TroopCards.OfOwn(kind, CardWidth);
        (card.Name, card.IsSelected, card.Clicked) = ($"Troop {kind}", kind == _selected, () => Select(kind));
        if (UnitController.IsLocked(kind))
            (card.Grey, card.Level, card.Opacity) = (true, 0, 0.6f);
        return card;
    }

    /// <summary>How far the cards of a troop go towards its next level: green as soon as there are enough.</summary>
    private static ProgressBar Stock(int kind)
    {
        int held = PlayerData.GetValueForID(kind);
        var bar = new ProgressBar(1, Theme.Green) { Width = CardWidth - 4, Height = 17, Text = held.Grouped() };
        if (EntityKinds.Of(kind) != ItemTypeE.UNIT)
            return bar;
        var next = new UpgradeUnit(kind);
        if (UnitController.IsLocked(kind))
            (bar.Text, bar.Value) = (Vars.read_lok("txtLocked"), 0);
        else if (next.IsMaxLevel)
            bar.Text = "MAX";
        else if (next.Price.FirstOrDefault(cost => cost.Id == kind) is { } cards)
        {
            bar.Text = $"{held.Grouped()} / {cards.Amount.Grouped()}";
            bar.Value = (float)held / cards.Amount;
            bar.Color = cards.IsMet ? Theme.Green : Theme.Rgb(0x4A9BE8);
        }
        return bar;
    }

    private void Select(int id)
    {
        UiRoot.Sound?.Invoke("InfoAudio");
        _selected = id;
        Refresh();
        if (EntityKinds.Of(id) == ItemTypeE.UNIT)
            ThingPanel.HasReadTroop();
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
