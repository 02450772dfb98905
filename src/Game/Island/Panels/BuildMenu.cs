using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>What can be built on a free slot.</summary>
public sealed class BuildMenu : Panel
{
    private readonly BuildingSlot _slot;

    public BuildMenu(BuildingSlot slot) : base(Vars.read_lok("txtBuildHere"))
    {
        _slot = slot;
        AlignX = Align.End;
        LeavesView = true;
        Width = 470;
        var offers = OffersFor(slot);
        if (offers.Length == 0)
            AddPlans();
        var rows = new Column { Gap = 12 };
        foreach (var offer in offers)
            rows.Add(Describe(offer));
        Add(offers.Length > 2 ? new ScrollView { Height = 480, Children = { rows } } : rows);
    }

    /// <summary>Whether there is anything to build on a free slot.</summary>
    public static bool HasOffers(BuildingSlot slot) => OffersFor(slot).Length > 0;

    /// <summary>Whether a building can be chosen for a free slot.</summary>
    public static bool Offers(BuildingSlot slot, int building) => OffersFor(slot).Any(offer => offer.Id == building);

    private static ConstructionOffer[] OffersFor(BuildingSlot slot) =>
        [.. ConstructionOffer.For(slot).Where(offer => TutorialZone.Offers(slot.locationID, offer.Id))];

    /// <summary>Shows what will fit here one day, and what it waits for.</summary>
    private void AddPlans()
    {
        Add(new Label(Vars.read_lok("txtNothingToBuild"), Theme.Heading) { Wraps = true, TextAlign = Align.Center, Margin = (10, 10) });
        foreach (int id in _slot.AllowedBuildings)
        {
            var needs = BuildingDataHelper.GetBuildingDataByID(id) is { } building ? Requirement.Of(building, 0) : [];
            var rows = new Column { Grow = 1, AlignY = Align.Center, Children = { new Label(EntityNames.Of(id), Theme.Heading) } };
            foreach (var need in needs.Where(need => !need.IsMet))
                rows.Add(new NeedRow(need));
            Add(new Box(BoxLook.Inset) { Name = EntityNames.Of(id), Children = { new Row { Gap = 12, Children = { new Icon($"{id}", 72), rows } } } });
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
