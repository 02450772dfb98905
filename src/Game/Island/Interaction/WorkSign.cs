using Velmor.Engine.Ui;

namespace Velmor.Island;

/// <summary>A small countdown over a building at work; a press leads to ways to have it sooner.</summary>
internal sealed class WorkSign : Row
{
    private readonly Icon _picture = new("", 38);
    private readonly Label _ready = new("", Theme.Bright with { Size = 13 }) { AlignX = Align.Center, AlignY = Align.End, Margin = (0, 0, 0, -7) };
    private readonly ProgressBar _bar = new() { Width = 84, Height = 20 };

    public WorkSign()
    {
        Gap = 0;
        Solid = true;
        // Right above the building's name: over the roof it would hang before the house behind.
        Pivot = new(0.5f, 1.8f);
        Add(_bar);
        Add(new Overlay { Margin = (0, -8, -14, -8), Children = { _picture, _ready } });
    }

    public void Show(RunningWork work)
    {
        _picture.Key = work.Kind is WorkKind.Construction or WorkKind.Upgrade ? "Hammer" : $"{work.Subject}";
        _ready.Text = work.Kind == WorkKind.Production ? work.Building.QueueText : "";
        _bar.Color = WorkColors.Of(work.Kind);
        _bar.Text = work.TimeLeft;
        _bar.Value = work.Progress;
    }
}
