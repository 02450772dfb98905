using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Island;

/// <summary>An order in work: how many pieces are ready, when the next one is, and the way to have it sooner.</summary>
internal sealed class QueueBox : Column
{
    private readonly Building _building;
    private readonly WorkBox _work;
    private readonly ProgressBar _ready = new(0, Theme.Green) { Height = 24 };
    private readonly CollectButton _collect;

    public QueueBox(Building building)
    {
        _building = building;
        _work = new WorkBox(building);
        _collect = new CollectButton(building);
        Name = NameOf(building);
        Gap = 12;
        Add(new Box(BoxLook.Inset) { Padding = 12, Gap = 8, Children = { new Label(Vars.read_lok("txtReadyNow"), Theme.Heading), _ready, _collect } });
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
        _collect.Refresh();
    }
}
