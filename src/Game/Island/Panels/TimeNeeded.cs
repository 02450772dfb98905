using Velmor.Engine.Ui;
using Velmor.Rules.Entities;

namespace Velmor.Island;

/// <summary>How long something will take, beside an hourglass.</summary>
internal sealed class TimeNeeded : Row
{
    public TimeNeeded(int seconds, float size = 18)
    {
        Gap = 4;
        Add(new Icon($"{EntityIds.Hourglass}", size * 1.6f));
        Add(new Label(Countdown.Long(seconds), Theme.Heading with { Size = size }));
    }
}
