using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>All that there is to know about a thing: what it is, what it does, where it comes from and what it is good for.</summary>
public sealed class ThingPanel : Panel
{
    /// <summary>The player has read what there is to know about a troop.</summary>
    public static event Action? TroopRead;

    private readonly Stack<int> _before = new();
    private readonly RecordWatch _records = new();
    private readonly IconButton _back;
    private Row? _content;
    private int _thing;
    private bool _hasShownTroop;

    static ThingPanel() => GameLoop.OnReset(() => TroopRead = null);

    private ThingPanel(int thing)
    {
        _back = new IconButton("back", 46, ButtonKind.Lead)
        {
            Name = "Back",
            Floats = true,
            AlignX = Align.Start,
            AlignY = Align.Start,
            Margin = (-12, -13, 0, 0),
            Clicked = GoBack,
        };
        Add(_back);
        Add(new Ticker(() =>
        {
            if (_records.HasNews)
                Fill();
        }));
        Closed = () =>
        {
            if (_hasShownTroop)
                HasReadTroop();
        };
        _thing = thing;
        Fill();
    }

    /// <summary>To be told by other places, too, that say what there is to know about a troop.</summary>
    internal static void HasReadTroop() => TroopRead?.Invoke();

    /// <summary>From one thing to the next the same window stays, and knows the way back.</summary>
    public static void Open(int thing)
    {
        if (AreaInfoPanel.Knows(thing))
            new AreaInfoPanel(thing).Open();
        else if (Modals.Top is ThingPanel open)
            open.GoTo(thing);
        else
            new ThingPanel(thing).Open();
    }

    private void GoTo(int thing)
    {
        if (thing == _thing)
            return;
        _before.Push(_thing);
        _thing = thing;
        Fill();
    }

    private void GoBack()
    {
        _thing = _before.Pop();
        Fill();
    }

    private void Fill()
    {
        _records.HasNews = false;
        Title = EntityNames.Of(_thing);
        bool isTroop = EntityKinds.Of(_thing) == ItemTypeE.UNIT;
        _hasShownTroop |= isTroop;
        CloseName = isTroop ? "Close unit info" : "Close";
        _back.Active = _before.Count > 0;
        int page = _content?.Children.OfType<Tabs>().FirstOrDefault()?.Selected ?? 0;
        _content?.Destroy();
        var pages = Pages(page);
        // Without anything to stand beside it, the picture has a window of its own size.
        bool isAlone = pages is ThingPage { IsEmpty: true };
        (Width, MinHeight, Height) = isAlone ? (420, 400, float.NaN) : (760, 0, 584);
        Add(_content = new Row { Gap = 18, Grow = 1, Pack = Align.Center, Children = { Portrait() } });
        if (!isAlone)
            _content.Add(pages);
    }

    private Column Portrait()
    {
        int held = PlayerData.GetValueForID(_thing);
        bool isCounted = EntityKinds.Of(_thing) is not (ItemTypeE.BUILDING or ItemTypeE.TECH);
        var column = new Column
        {
            Width = 232,
            AlignY = Align.Stretch,
            Gap = 10,
            Children =
            {
                new ItemTile($"{_thing}", Tiles.ColorOf(_thing), 190) { AlignX = Align.Center, Count = isCounted && held > 0 ? $"x{held.Grouped()}" : "" },
                new Label($"{Vars.read_lok("txtInfoPanelLevel")} {UnitController.GetLevelForUnit(_thing) + 1}", Theme.Heading)
                {
                    TextAlign = Align.Center,
                    Active = EntityKinds.Of(_thing) == ItemTypeE.UNIT,
                },
                new ScrollView
                {
                    Padding = (0, 0, 12, 0),
                    Children = { new Label(ThingText.Of(_thing), Theme.Body with { Size = 16 }) { Wraps = true, TextAlign = Align.Center } },
                },
            },
        };
        if (Ways.Knows(_thing))
        {
            column.Add(new WayButton(() =>
            {
                int thing = _thing;
                Close();
                Ways.Show(thing);
            })
            { MinHeight = 50 });
        }
        return column;
    }

    private Widget Pages(int selected)
    {
        var origin = new ThingPage(_thing);
        if (EntityKinds.Of(_thing) != ItemTypeE.UNIT)
            return origin;
        var tabs = new Tabs
        {
            { Vars.read_lok("thing_strength"), "Bolt", new TroopGrowth(_thing) },
            { Vars.read_lok("thing_origin"), $"{BuildingIds.Barracks}", origin },
            { Vars.read_lok("thing_battles"), "Swords", new TroopRecord(_thing) },
        };
        (tabs.Selected, tabs.AlignY) = (selected, Align.Stretch);
        return tabs;
    }
}
