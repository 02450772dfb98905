using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>The techs that a lab can research, or the one in work.</summary>
internal sealed class ResearchPage(Building lab) : PanelPage(lab)
{
    private readonly Column _running = new(), _offers = new() { Gap = 10 };
    private WorkBox? _work;

    protected override void Fill()
    {
        if (_offers.Parent is null)
        {
            Add(_running);
            Add(new ScrollView { Children = { _offers } });
        }
        _running.DestroyChildren();
        _offers.DestroyChildren();
        _work = null;
        if (Building.state == Building.State.Researching)
            _running.Add(_work = new WorkBox(Building));
        var offers = ResearchOffer.For(Building).Where(offer => offer.Id != Building.CurrentTech).ToArray();
        if (offers.Length == 0 && _work is null)
        {
            _offers.Add(new Label(Vars.read_lok("txtNoMoreResearch"), Theme.Heading) { Wraps = true, TextAlign = Align.Center, Margin = (30, 60, 30, 0) });
            return;
        }
        if (offers.Length == 0 && Building.Work is { } work)
            _offers.Add(Awaited(work.Subject));
        foreach (var offer in offers)
            _offers.Add(new ResearchRow(offer));
    }

    protected override void Tick() => _work?.Refresh();

    /// <summary>Something to look forward to while the professors have nothing else on offer.</summary>
    private static Column Awaited(int tech) => new()
    {
        Gap = 14,
        Margin = (30, 22, 30, 0),
        Children =
        {
            Tiles.Explained(tech, 160),
            new Label(Vars.read_lok("txtResearchAwaited"), Theme.Heading) { Wraps = true, TextAlign = Align.Center },
        },
    };

    private sealed class ResearchRow : Box
    {
        public ResearchRow(ResearchOffer offer)
        {
            Name = offer.Name;
            Padding = 12;
            Gap = 8;
            var fruits = new Row { Gap = 6 };
            foreach (int fruit in (int[])[.. offer.Recipes.Select(RecepiesDataHelper.GetIDProductByRecipeID),
                .. offer.Items.Select(static (Item item) => item.id)])
                fruits.Add(Tiles.Explained(fruit, 56));
            var needs = new Column { Grow = 1, Gap = 0 };
            if (BusyRow.For(WorkKind.Research) is { } busy)
                needs.Add(busy);
            foreach (var need in offer.Needs)
                needs.Add(new NeedRow(need));
            foreach (var cost in offer.Price)
                needs.Add(new NeedRow(cost));
            Add(new Row
            {
                Gap = 12,
                Children =
                {
                    Tiles.Explained(offer.Id, 88),
                    new Column { Grow = 1, Gap = 4, Children = { new Label(offer.Name, Theme.Heading with { Size = 19 }), fruits } },
                    new TimeNeeded(offer.Seconds),
                },
            });
            Add(new Row
            {
                Gap = 14,
                Children =
                {
                    needs,
                    new Button(Vars.read_lok("btnResearch"))
                    {
                        Name = $"Research {offer.Id}",
                        Buys = offer.Name,
                        Width = 160,
                        MinHeight = 56,
                        AlignY = Align.End,
                        FontSize = 19,
                        Grey = offer.Refusal is not null,
                        Clicked = () => offer.StartResearch().LogFailure(),
                    },
                },
            });
        }
    }
}
