using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>What a building is for, what it holds, and the way to take it down.</summary>
internal sealed class InfoPage(Building building) : PanelPage(building)
{
    private Label? _ready;
    private CollectButton? _collect;

    protected override void Tick()
    {
        if (_ready.Exists())
            _ready.Text = Building.QueueBalance.Grouped();
        if (_collect.Exists())
            _collect.Refresh();
    }

    protected override void Fill()
    {
        foreach (var old in Children.OfType<Row>().ToArray())
            old.Destroy();
        _collect = null;
        var facts = new Box(BoxLook.Inset) { Padding = 14, Gap = 8 };
        if (new UpgradeRequirements(Building).Capacity is { } capacity)
            facts.Add(Fact("3601", Vars.read_lok("txtRoom"), capacity.Now.Grouped()));
        if (Building.Definition.IsPassive() && ItemHelper.GetItemById(Building.currentProductID) is { build_time: > 0 } product)
        {
            facts.Add(Fact($"{product.id}", EntityNames.Of(product.id),
                string.Format(Vars.read_lok("txtAnHour"), ((int)(3600 * Building.Skilled.Speed / product.build_time)).Grouped())));
            var ready = Fact($"{product.id}", Vars.read_lok("txtReadyNow"), Building.QueueBalance.Grouped());
            _ready = ready.Children.OfType<Label>().Last();
            facts.Add(ready);
            _collect = new CollectButton(Building) { Grow = 1 };
        }
        facts.Active = facts.Children.Count > 0;
        var works = new Column { Gap = 12, Children = { facts } };
        if (ThingPage.UsesOf(Building.Id, 58) is { Children.Count: > 0 } products)
            works.Add(new Box(BoxLook.Inset) { Padding = 12, Gap = 8, Children = { new Label(Vars.read_lok("thing_makes"), Theme.Heading), products } });
        var texts = new Column
        {
            Grow = 1,
            AlignY = Align.Stretch,
            Gap = 14,
            Children =
            {
                new Label(Vars.read_lok($"building_{Building.Id}"), Theme.Body with { Size = 17 }) { Wraps = true },
                new ScrollView { Grow = 1, Children = { works } },
            },
        };
        var deeds = new Row { Gap = 10, Pack = Align.End };
        if (_collect.Exists())
            deeds.Add(_collect);
        if (Building.CanDestory)
            deeds.Add(new RubyButton(Vars.read_lok("btnDemolish"), BuildingRules.DemolitionRubies, ButtonKind.Destroy) { Clicked = AskToDemolish });
        if (deeds.Children.Count > 0)
            texts.Add(deeds);
        Add(new Row { Gap = 18, Grow = 1, Children = { new BuildingPortrait(Building, 290) { AlignY = Align.Start }, texts } });
    }

    private static Row Fact(string icon, string name, string value) => new()
    {
        Gap = 8,
        Children = { new Icon(icon, 34) { Margin = (0, -3) }, new Label(name, Theme.Body with { Size = 15 }) { Grow = 1 }, new Label(value, Theme.Heading) },
    };

    private void AskToDemolish()
    {
        // Nobody is asked whether he is sure of what cannot be done.
        if ((Refusal.UnlessRubies(BuildingRules.DemolitionRubies) ?? Building.RefusalOfBuilders) is { } refusal)
        {
            Refusal.Raise(refusal);
            return;
        }
        string question = string.Format(Vars.read_lok("txtDemolishQuestion"), Building.BuildingName, BuildingRules.DemolitionRubies);
        UIController.uic?.ConfirmationPanelOn(question, () => BuildingsController.bcc?.DestroyBuilding(Building).LogFailure(),
            new(Vars.read_lok("btnDemolish"), $"{Building.Id}-{Math.Max(1, Building.FinishedLevels)}", BuildingRules.DemolitionRubies));
    }
}
