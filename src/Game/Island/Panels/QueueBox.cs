using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Island;

/// <summary>An order in work: how many pieces are ready, when the next one is, and the way to have it sooner.</summary>
internal sealed class QueueBox : Column
{
    private readonly Building _building;
    private readonly WorkBox _work;
    private readonly ProgressBar _ready = new(0, Theme.Green) { Height = 24 };
    private readonly Button _collect;

    public QueueBox(Building building)
    {
        _building = building;
        _work = new WorkBox(building);
        _collect = new Button(Vars.read_lok("btnCollect"))
        {
            Name = "Collect",
            MinHeight = 58,
            FontSize = 20,
            Clicked = () => CameraClickOnObject.cameraClickOnObject?.Collect(building),
        };
        _collect.Icon = $"{building.currentProductID}";
        _collect.IconSize = 44;
        Name = NameOf(building);
        Gap = 12;
        // What is collected has its place from the start: nothing moves under the pointer when a piece is ready or the last one is done.
        var shelf = new Overlay { MinHeight = _collect.MinHeight, Children = { _collect } };
        Add(new Box(BoxLook.Inset) { Padding = 12, Gap = 8, Children = { new Label(Vars.read_lok("txtReadyNow"), Theme.Heading), _ready, shelf } });
        Add(_work);
        Refresh();
    }

    public static string NameOf(Building building) => $"Queue {building.Location}";

    public void Refresh()
    {
        _work.Active = _building.Work is not null;
        _work.Refresh();
        int ready = _building.QueueBalance, all = Math.Max(1, _building.TimeStamps.Count);
        _ready.Parts = all;
        _ready.Value = ready / (float)all;
        _ready.Text = $"{ready} / {all}";
        _collect.Active = ready > 0;
    }
}
