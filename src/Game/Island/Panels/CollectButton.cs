using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Island;

/// <summary>Takes what a building has ready. While there is nothing it is gone, but keeps its place: nothing moves under the pointer.</summary>
internal sealed class CollectButton : Overlay
{
    private readonly Building _building;
    private readonly Button _button;

    public CollectButton(Building building)
    {
        _building = building;
        _button = new Button(Vars.read_lok("btnCollect"))
        {
            Name = "Collect",
            Icon = $"{building.currentProductID}",
            IconSize = 44,
            MinHeight = 58,
            FontSize = 20,
            Clicked = () => CameraClickOnObject.cameraClickOnObject?.Collect(building),
        };
        MinHeight = _button.MinHeight;
        Add(_button);
        Refresh();
    }

    public void Refresh() => _button.Active = _building.QueueBalance > 0;
}
