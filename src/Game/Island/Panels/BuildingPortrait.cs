using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>A building's picture with its level on a plate.</summary>
internal sealed class BuildingPortrait : Overlay
{
    /// <param name="ahead">Shows how it will look so many levels from now.</param>
    public BuildingPortrait(Building building, float size = 178, int ahead = 0)
    {
        int level = Math.Max(1, building.FinishedLevels) + ahead;
        (Width, Height) = (size, size + 16);
        Add(new ItemTile($"{building.Id}-{level}", Tiles.ColorOf(building.Id), size) { AlignY = Align.Start });
        Add(new Plate($"{Vars.read_lok("txtInfoPanelLevel")} {level}") { AlignX = Align.Center, AlignY = Align.End });
    }

    private sealed class Plate : Widget
    {
        public Plate(string text)
        {
            IsFlat = true;
            Height = 32;
            Padding = (18, 0, 18, 1);
            Add(new Label(text, Theme.Bright) { AlignY = Align.Center });
        }

        protected override bool IsPainted => true;

        protected override void Paint(SKCanvas canvas) => canvas.Fill(SKRect.Create(Size), 12, Theme.Shade);
    }
}
