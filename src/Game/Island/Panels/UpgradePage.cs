using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>What the next level costs, needs and brings.</summary>
internal sealed class UpgradePage : PanelPage
{
    private readonly Row _content = new() { Gap = 16, Grow = 1 };
    private WorkBox? _work;

    public UpgradePage(Building building) : base(building) => Add(_content);

    protected override void Fill()
    {
        _content.DestroyChildren();
        _work = null;
        var next = new UpgradeRequirements(Building);
        bool isWorkedOn = Building.state is Building.State.Upgrading or Building.State.Building;
        if (next.IsMaxLevel && !isWorkedOn)
        {
            _content.Add(Finished());
            return;
        }
        _content.Add(Portraits(next));
        var facts = new Column { Grow = 1, AlignY = Align.Stretch, Gap = 10 };
        _content.Add(facts);
        if (isWorkedOn)
        {
            facts.Add(_work = new WorkBox(Building));
            facts.Add(new Label(Vars.read_lok($"building_{Building.Id}"), Theme.Body with { Size = 17 }) { Wraps = true, Margin = (6, 10) });
            return;
        }
        facts.Add(new Label(string.Format(Vars.read_lok("txtUPGRADETitle"), Building.BuildingName, next.NextLevel + 1), Theme.Heading with { Size = 21 })
        {
            Wraps = true,
            MaxLines = 2,
        });
        facts.Add(Gains(next));
        var needs = new Box(BoxLook.Inset) { Gap = 1 };
        if (BusyRow.For(WorkKind.Upgrade) is { } busy)
            needs.Add(busy);
        if (!next.WaitsForRoom && BusyRow.In(Building) is { } own)
            needs.Add(own);
        foreach (var need in next.Needs)
            needs.Add(new NeedRow(need));
        foreach (var cost in next.Price)
            needs.Add(new NeedRow(cost));
        // Where there is no room for all of it, the price comes first.
        var list = new Column { Gap = 10, Children = { needs } };
        facts.Add(new ScrollView { Children = { list } });
        if (Building.Id == BuildingIds.Headquarters && new OpenedBuildings(Building.FinishedLevels + 1, 52, Theme.Small) is { Children.Count: > 0 } opened)
            list.Add(new Column { Gap = 4, Children = { new Label(Vars.read_lok("txtOpens"), Theme.Heading), opened } });
        if (next.OpensLevel is > 0 and var level)
            list.Add(new Label(string.Format(Vars.read_lok("txtOpensLevel"), level), Theme.Body) { Wraps = true });
        if (next.Waiting.ToArray() is { Length: > 0 } waiting)
        {
            var things = new Grid(7) { Gap = 6 };
            foreach (int thing in waiting)
                things.Add(Tiles.Explained(thing, 50));
            facts.Add(new Column { Gap = 4, Children = { new Label(Vars.read_lok("txtWaitsForLevel"), Theme.Heading), things } });
        }
        facts.Add(new Row
        {
            Gap = 10,
            Children =
            {
                new Button(Vars.read_lok("txtUPGRADETitleUpgrade"))
                {
                    Name = "Upgrade", Buys = $"level {next.NextLevel}", Icon = "Hammer", Grow = 1, MinHeight = 58, FontSize = 20,
                    Grey = next.RefusalFor(rubies: false) is not null, Clicked = () => Upgrade(next, rubies: false),
                },
                new RubyButton(Vars.read_lok("btnAtOnce"), next.RubyPrice)
                {
                    Width = 150,
                    MinHeight = 58,
                    Tip = Vars.read_lok("txtAtOnceHint"),
                    Grey = next.RefusalFor(rubies: true) is { Missing: not EntityIds.Rubies },
                    Spends = _ => Upgrade(next, rubies: true),
                },
            },
        });
    }

    /// <summary>Price, time and buttons stay where they were, with nothing left to buy.</summary>
    private Column Finished()
    {
        string most = Vars.read_lok("txtMax");
        return new()
        {
            Grow = 1,
            AlignY = Align.Center,
            Gap = 14,
            Children =
            {
                new BuildingPortrait(Building, 230) { AlignX = Align.Center },
                new Label(Vars.read_lok("txtUPGRADETitleLvlReached"), Theme.Heading with { Size = 21 }) { Wraps = true, TextAlign = Align.Center },
                new Row
                {
                    Gap = 18,
                    Pack = Align.Center,
                    Children =
                    {
                        Fact($"{EntityIds.Gold}", most, EntityNames.Of(EntityIds.Gold)),
                        Fact($"{EntityIds.Hourglass}", most, Vars.read_lok("txtTimeNeeded")),
                    },
                },
                new Row
                {
                    Gap = 10,
                    Pack = Align.Center,
                    Children =
                    {
                        new Button(Vars.read_lok("txtUPGRADETitleUpgrade")) { Icon = "Hammer", MinWidth = 260, MinHeight = 58, FontSize = 20, Enabled = false },
                        new RubyButton(Vars.read_lok("btnAtOnce")) { FreeText = most, Price = 0, Width = 150, MinHeight = 58, Enabled = false },
                    },
                },
            },
        };
    }

    /// <summary>What stands there now and, larger, what the player gets for all this; before the first level there is nothing to compare.</summary>
    private Column Portraits(UpgradeRequirements next) => next.IsMaxLevel || Building.state == Building.State.Building
        ? new() { AlignY = Align.Start, Children = { new BuildingPortrait(Building) } }
        : new()
        {
            AlignY = Align.Start,
            Gap = 7,
            Children =
            {
                new BuildingPortrait(Building, 108) { AlignX = Align.Center },
                new Icon("down", 28) { AlignX = Align.Center, Color = Theme.Of(ButtonKind.Act) },
                new BuildingPortrait(Building, 208, ahead: 1),
            },
        };

    protected override void Tick() => _work?.Refresh();

    private static Column Gains(UpgradeRequirements next)
    {
        var row = new Row { Gap = 18, Children = { new TimeNeeded(next.Seconds) { Tip = Vars.read_lok("txtTimeNeeded") } } };
        if (next.Capacity is { } capacity && capacity.Next > capacity.Now)
            row.Add(Fact("3601", $"{capacity.Now.Grouped()}  ›  {capacity.Next.Grouped()}", Vars.read_lok("txtRoomGrows")));
        var more = new Row { Gap = 18 };
        if (next.Purse is { } purse)
            more.Add(Fact($"{EntityIds.Gold}", $"{purse.Now.Grouped()}  ›  {purse.Next.Grouped()}", Vars.read_lok("txtPurseGrows")));
        foreach (var present in next.Presents)
            more.Add(Fact($"{present.id}", $"+{present.amount}", EntityNames.Of(present.id)));
        var gains = new Column { Gap = 4, Children = { row } };
        if (more.Children.Count > 0)
            gains.Add(more);
        return gains;
    }

    private static Row Fact(string icon, string text, string tip) => new()
    {
        Gap = 5,
        Tip = tip,
        Children = { new Icon(icon, 34), new Label(text, Theme.Heading) },
    };

    private void Upgrade(UpgradeRequirements next, bool rubies) => Building.UpgradeThisBuilding(rubies, next.NextLevel).LogFailure();
}
