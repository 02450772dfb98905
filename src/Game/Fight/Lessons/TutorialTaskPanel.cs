using Velmor.Engine.Ui;

namespace Velmor.Fight;

/// <summary>Tells what the player has just done, and how much of it is still to do, in lines that leave by themselves.</summary>
internal sealed class TutorialTaskPanel : Column
{
    private const float Shows = 1.5f;

    public TutorialTaskPanel() => (AlignX, AlignY, Margin, Gap) = (Align.End, Align.Start, (0, 92, 16, 0), 6);

    public void newTaskValue(string text, int done, int goal)
    {
        var number = new Label($"{done - 1}/{goal}", Theme.Bright);
        var line = new Box(BoxLook.Dark) { Padding = (12, 4, 12, 6), AlignX = Align.End };
        var gain = new Label("+1", Theme.Bright with { Color = Theme.Gold }) { Opacity = 0 };
        var row = new Row { Gap = 10, Children = { new Label(text, Theme.Bright), number, gain } };
        line.Add(row);
        Add(line);
        line.SlideIn(400, 0);
        Motion.Run(line, 0.45f, _ => { }, () =>
        {
            number.Text = $"{done}/{goal}";
            number.Bounce(0.4f);
            gain.PopIn();
            if (done < goal)
                return;
            var tick = new CheckMark(true, 24);
            row.Add(tick);
            tick.PopIn();
        });
        Motion.Run(line, Shows, _ => { }, () => line.SlideOut(400, 0, line.Destroy));
    }
}
