using System.Numerics;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>The signs of one slot, as its building and the player's state have them.</summary>
internal sealed class SlotSigns
{
    private const float RoofHeight = 3;

    /// <summary>From further away the houses speak for themselves.</summary>
    private const float NamesUpToZoom = 37;

    private readonly BuildingSlot _slot;
    private readonly CameraClickOnObject _island;
    private readonly Sign _name, _ready, _work, _free;
    private readonly NameTag _tag = new("") { Pivot = new(0.5f, 0.5f) };
    private readonly MapBubble _bubble = new("", 50);
    private readonly WorkSign _countdown = new();
    private readonly IconButton _plus = new("plus", 40, ButtonKind.Act) { Sound = null };

    public SlotSigns(BuildingSlot slot, CameraClickOnObject island, Widget layer)
    {
        (_slot, _island) = (slot, island);
        var place = slot.Node.WorldPosition;
        _name = new Sign(_tag, SignRank.Name, place + new Vector3(0, 0, 1.35f));
        _ready = new Sign(_bubble, SignRank.Ready, place + new Vector3(0, RoofHeight, 0));
        _work = new Sign(_countdown, SignRank.Work, _name.Anchor);
        _free = new Sign(_plus, SignRank.Free, place + new Vector3(0, 0.6f, 0));
        _bubble.Name = $"Ready {slot.locationID}";
        _bubble.Clicked = TakeReady;
        _countdown.Clicked = () =>
        {
            AudioContorller.PlayBuildingClickSound();
            SpeedUpPanel.OpenFor(slot.Building!);
        };
        _plus.Clicked = () => island.HitSorter(slot.Node);
        foreach (var sign in (Sign[])[_name, _work, _free, _ready])
        {
            sign.Widget.Active = false;
            layer.Add(sign.Widget);
        }
    }

    public IEnumerable<Sign> Shown => ((Sign[])[_ready, _work, _free, _name]).Where(static sign => sign.Widget.Active);

    public void Refresh()
    {
        var building = _slot.Building;
        _plus.Active = building is null && _slot.IsUnlocked && BuildMenu.HasOffers(_slot);
        _tag.Active = building is not null;
        if (building is null)
        {
            _bubble.Active = _countdown.Active = false;
            return;
        }
        _tag.Text = CameraMover.CM is { Zoom: > NamesUpToZoom } ? "" : building.BuildingName;
        _tag.Level = Math.Max(1, building.FinishedLevels);
        int ready = building.QueueBalance, news = _island.DiscoveryOf(building);
        int learned = ready > 0 ? 0 : ProductionPage.NewsOf(building);
        bool isLocked = building.FinishedLevels > 0 && CameraClickOnObject.IsLocked(building);
        bool calls = news != 0 || learned != 0 || ready > 0 || isLocked;
        if (calls && !_bubble.Active)
            _bubble.PopIn();
        _bubble.Active = calls;
        if (calls)
            (_bubble.Icon, _bubble.Count) = isLocked ? ("Lock", "")
                : news != 0 ? ($"{news}", "")
                : learned != 0 ? ($"{learned}", Vars.read_lok("txtNew"))
                : ($"{building.currentProductID}", building.QueueText);
        _countdown.Active = building.Work is not null && !calls;
        if (building.Work is { } work)
            _countdown.Show(work);
    }

    private void TakeReady()
    {
        if (_slot.Building is not { } building)
            return;
        Guide.Current?.Pressed(_slot.Node);
        if (_island.DiscoveryOf(building) != 0 || building.QueueBalance == 0)
            _island.OpenPopUp(building);
        else
            _island.Collect(building);
    }
}
