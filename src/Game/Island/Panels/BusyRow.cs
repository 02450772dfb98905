using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>Work elsewhere that has to end first; a press leads to ways to have it sooner.</summary>
internal sealed class BusyRow : Row
{
    private readonly RunningWork _work;
    private readonly Label _left = new("", Theme.Body with { Size = 15, Color = Theme.Missing, Font = Fonts.Title });

    private BusyRow(RunningWork work)
    {
        _work = work;
        Gap = 7;
        Height = 36;
        Solid = true;
        Clicked = () => SpeedUpPanel.OpenFor(work.Building);
        Add(new CheckMark(false, 23));
        Add(new Icon($"{work.Building.Id}", 36) { Margin = (0, -3) });
        Add(new Label($"{work.Building.BuildingName}: {WorkBox.TitleOf(work)}", Theme.Body with { Size = 15, Color = Theme.Missing }) { Grow = 1 });
        Add(_left);
        Add(new Icon("forward", 20) { Color = Theme.Missing, Edge = Theme.Cream });
        Add(new Ticker(() => _left.Text = Countdown.Long(_work.SecondsLeft)));
    }

    /// <summary>What a building itself has to end first, or its finished goods, which a press collects; nothing for an idle one.</summary>
    public static Row? In(Building building) => building switch
    {
        { IsToBeEmptied: true } => new NeedRow($"{building.currentProductID}", Vars.read_lok("txtCollectFirst"), false)
        {
            Solid = true,
            Clicked = () => CameraClickOnObject.cameraClickOnObject?.Collect(building),
        },
        { state: Building.State.ActiveProducing or Building.State.Researching, Work: { } work } => new BusyRow(work),
        _ => null,
    };

    /// <summary>The work of a kind that goes on somewhere; only one at a time is allowed.</summary>
    public static BusyRow? For(WorkKind kind) =>
        BuildingsController.spawnedBuildings.Select(building => building.Work).FirstOrDefault(work => work?.Kind == kind) is { } work ? new(work) : null;
}
