using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>One thing that a craft takes; where there is too little of it, a press leads to more.</summary>
internal sealed class CraftCost : Column
{
    public CraftCost(Cost cost)
    {
        Name = $"Need {cost.Id}";
        Gap = 3;
        Width = 84;
        Tip = EntityNames.Of(cost.Id);
        bool leads = !cost.IsMet && Ways.Knows(cost.Id);
        var tile = leads ? Tiles.Of(cost.Id, 62) : Tiles.Explained(cost.Id, 62);
        tile.AlignX = Align.Center;
        if (cost.IsMet)
            tile.Add(new CheckMark(true, 22) { AlignX = Align.End, AlignY = Align.Start });
        Add(tile);
        var look = Theme.Heading with { Size = 15, Color = cost.IsMet ? Theme.Heading.Color : Theme.Missing };
        Add(new Label($"{cost.Held.Grouped()}/{cost.Amount.Grouped()}", look) { TextAlign = Align.Center });
        if (leads)
            Clicked = () => Ways.Show(cost.Id);
    }
}
