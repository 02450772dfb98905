using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Island;

/// <summary>What may be built from a level of the town hall on.</summary>
internal sealed class OpenedBuildings : Row
{
    public OpenedBuildings(int townHallLevel, float size, TextLook look)
    {
        Gap = size * 0.2f;
        var opening = new Requirement(EntityIds.Headquarters, townHallLevel);
        foreach (var building in Vars.MetaBuildingD.Values.Where(building => Requirement.Of(building.level_requirements, 0, levelsAbove: 0).Contains(opening)))
        {
            Add(new Column
            {
                Gap = 0,
                Children =
                {
                    new ItemTile($"{building.id}", size: size) { AlignX = Align.Center },
                    new Label(Vars.read_lok($"txtBuildName_{building.id}"), look) { TextAlign = Align.Center },
                },
            });
        }
    }
}
