using Velmor.Engine.Ui;

namespace Velmor.Island;

/// <summary>A small countdown over a building at work; a press leads to ways to have it sooner.</summary>
internal sealed class WorkSign : Row
{
    private readonly Icon _picture = new("", 38) { Margin = (0, -8, -14, -8) };
    private readonly ProgressBar _bar = new() { Width = 84, Height = 20 };

    public WorkSign()
    {
        Gap = 0;
        Solid = true;
        // Right above the building's name: over the roof it would hang before the house behind.
        Pivot = new(0.5f, 1.8f);
        Add(_bar);
        Add(_picture);
    }

    public void Show(RunningWork work)
    {
        _picture.Key = work.Kind is WorkKind.Construction or WorkKind.Upgrade ? "Hammer" : $"{work.Subject}";
        _bar.Color = WorkColors.Of(work.Kind);
        _bar.Text = Countdown.Text(work.SecondsLeft);
        _bar.Value = work.Progress;
    }
}
