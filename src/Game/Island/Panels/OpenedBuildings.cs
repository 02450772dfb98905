using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>What may be built from a level of the town hall on.</summary>
internal sealed class OpenedBuildings : Row
{
    public OpenedBuildings(int townHallLevel, float size, TextLook look)
    {
        Gap = size * 0.08f;
        var opening = new Requirement(BuildingIds.Headquarters, townHallLevel);
        foreach (var building in Vars.MetaBuildingD.Values.Where(building => Requirement.Of(building, 0).Contains(opening)))
        {
            var tile = Tiles.Named(building.id, size, look);
            tile.Width = size * 1.2f; // Long names wrap, or six of them leave the window.
            Add(tile);
        }
    }
}
