using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Rules.World;

namespace Velmor.Fight.Defence;

/// <summary>Chooses a formation; its picture is the field from above.</summary>
internal sealed class DefenseFormation : Button
{
    private const float Size0 = 68;

    public DefenseFormation(int id, Action<int> chosen)
    {
        this.id = id;
        (Name, Width, Height, Padding) = ($"Formation {id + 1}", Size0, Size0, 0);
        Clicked = () => chosen(id);
        Add(new Sketch(id) { Floats = true, AlignX = Align.Stretch, AlignY = Align.Stretch });
    }

    public int id { get; }

    public void ToggleImage(bool isChosen) => Kind = isChosen ? ButtonKind.Chosen : ButtonKind.Quiet;

    private sealed class Sketch(int id) : Widget
    {
        private const float Depth = 6.2f, Gate = -13.6f, Front = -4.6f;

        protected override bool IsPainted => true;

        protected override void Paint(SKCanvas canvas)
        {
            var places = DefencePlaces.Of(0).ToDictionary();
            using var dot = new SKPaint { Color = Theme.White, IsAntialias = true };
            using var edge = new SKPaint { Color = Theme.Shade, IsAntialias = true };
            foreach (int location in Formations.OfVillage[id].Where(static location => !Formations.IsForSpells(location)))
            {
                var place = places[location];
                float x = 10 + (Size.Width - 20) * (place.X - Gate) / (Front - Gate), y = Size.Height * (0.47f - place.Y / Depth * 0.46f);
                canvas.DrawCircle(x, y, 5.6f, edge);
                canvas.DrawCircle(x, y, 4, dot);
            }
        }
    }
}
