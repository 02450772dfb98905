using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>A spice that can go into the cauldron. One that has run out says so, but can still be chosen.</summary>
internal sealed class SpiceCard : Column
{
    private readonly ItemTile _tile;

    public SpiceCard(int id)
    {
        ID = id;
        Name = $"Spice {id}";
        Solid = true;
        Gap = 7;
        _tile = Tiles.Of(id, 66);
        _tile.AlignX = Align.Center;
        Add(_tile);
        Add(new Label(EntityNames.Of(id), Theme.Small with { Size = 13 }) { TextAlign = Align.Center });
    }

    public int ID { get; }

    public void Refresh(bool isSelected)
    {
        int held = PlayerData.GetValueForID(ID);
        _tile.Count = $"x{held.Grouped()}";
        _tile.Opacity = held > 0 ? 1 : 0.55f;
        _tile.IsSelected = isSelected;
    }
}
