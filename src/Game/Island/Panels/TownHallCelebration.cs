using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

internal static class TownHallCelebration
{
    /// <summary>A greater town hall, and what may be built from now on.</summary>
    public static Celebration Of(int level) => new(
        Vars.read_lok("txtHeadquarters"), $"{BuildingIds.Headquarters}-{level}", level, Theme.Rgb(0x8A4A08),
        new OpenedBuildings(level, 82, Theme.Bright with { Size = 15 }), besidePicture: true);
}
