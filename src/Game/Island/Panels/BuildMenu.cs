using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>What can be built on a free slot, as it is at this moment.</summary>
public sealed class BuildMenu : Panel
{
    private const int MostWithoutScrolling = 2;

    private readonly BuildingSlot _slot;
    private readonly Column _content = new();
    private string _shown = "";

    public BuildMenu(BuildingSlot slot) : base(Vars.read_lok("txtBuildHere"))
    {
        _slot = slot;
        AlignX = Align.End;
        LeavesView = true;
        Width = 470;
        Add(_content);
        Add(new Ticker(Refresh));
        Refresh();
    }

    /// <summary>Whether there is anything to build on a free slot.</summary>
    public static bool HasOffers(BuildingSlot slot) => OffersFor(slot).Length > 0;

    /// <summary>Whether a building can be chosen for a free slot.</summary>
    public static bool Offers(BuildingSlot slot, int building) => OffersFor(slot).Any(offer => offer.Id == building);

    private static ConstructionOffer[] OffersFor(BuildingSlot slot) =>
        [.. ConstructionOffer.For(slot).Where(offer => TutorialZone.Offers(slot.locationID, offer.Id))];

    /// <summary>Writes the menu anew when a price can be paid or not any more, or builders come or go.</summary>
    private void Refresh()
    {
        var offers = OffersFor(_slot);
        string facts = string.Join(' ', offers.SelectMany(static offer => offer.Price).Select(static cost => cost.IsMet ? -1 : cost.Held)
            .Concat(offers.Select(static offer => offer.Id)).Append(BuildingsController.thereIsBuilding ? 1 : 0)
            .Concat(_slot.AllowedBuildings.Select(static id => Connections.NeedsOf(id).Count(static need => need.IsMet))));
        if (facts == _shown || _content.HoldsPress)
            return;
        _shown = facts;
        _content.DestroyChildren();
        if (offers.Length == 0)
            AddPlans();
        var rows = new Column { Gap = 12 };
        foreach (var offer in offers)
            rows.Add(Describe(offer));
        _content.Add(offers.Length > MostWithoutScrolling ? new ScrollView { Height = 480, Children = { rows } } : rows);
    }

    /// <summary>Shows what will fit here one day, and what it waits for.</summary>
    private void AddPlans()
    {
        _content.Add(new Label(Vars.read_lok("txtNothingToBuild"), Theme.Heading) { Wraps = true, TextAlign = Align.Center, Margin = (10, 10) });
        foreach (int id in _slot.AllowedBuildings)
        {
            var rows = new Column { Grow = 1, AlignY = Align.Center, Children = { new Label(EntityNames.Of(id), Theme.Heading) } };
            foreach (var need in Connections.NeedsOf(id).Where(static need => !need.IsMet))
                rows.Add(new NeedRow(need));
            _content.Add(new Box(BoxLook.Inset)
            {
                Name = EntityNames.Of(id),
                Children = { new Row { Gap = 12, Children = { new Icon($"{id}", 72), rows } } },
            });
        }
    }

    private Box Describe(ConstructionOffer offer)
    {
        var needs = new Column { Gap = 0 };
        if (BusyRow.For(WorkKind.Construction) is { } busy)
            needs.Add(busy);
        foreach (var cost in offer.Price)
            needs.Add(new NeedRow(cost));
        return new Box
        {
            Name = offer.Name,
            Padding = 14,
            Gap = 10,
            Children =
            {
                new Row
                {
                    Gap = 14,
                    Children =
                    {
                        Explained(offer.Id),
                        new Column
                        {
                            Grow = 1,
                            Gap = 6,
                            AlignY = Align.Start,
                            Children =
                            {
                                new Label(offer.Name, Theme.Heading with { Size = 21 }),
                                new Label(Vars.read_lok($"building_{offer.Id}"), Theme.Small with { Size = 14 }) { Wraps = true, MaxLines = 4 },
                                new TimeNeeded(offer.Seconds),
                            },
                        },
                    },
                },
                needs,
                new Button(Vars.read_lok("btnBuild"))
                {
                    Name = $"Build {offer.Id}",
                    Buys = offer.Name,
                    Icon = "Hammer",
                    MinHeight = 56,
                    FontSize = 20,
                    Sound = null,
                    Grey = offer.Refusal is not null,
                    Clicked = () => Build(offer).LogFailure(),
                },
            },
        };
    }

    private static ItemTile Explained(int building)
    {
        var tile = Tiles.Explained(building, 124);
        tile.AlignY = Align.Start;
        return tile;
    }

    private async Task Build(ConstructionOffer offer)
    {
        if (BuildingsController.bcc is not { } island)
            return;
        if (await island.CallCreateBuilding(offer) && this.Exists())
            Close();
    }
}
