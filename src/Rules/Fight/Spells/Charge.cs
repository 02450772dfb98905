namespace Velmor.Rules.Fight;

/// <summary>The charge bar of a unit that gathers for something: it fills, stays full and drains.</summary>
public readonly record struct Charge(double Start, float Fill, float Full, float Empty)
{
    /// <summary>How full the bar is, from 0 to 1.</summary>
    public float At(double now)
    {
        float gone = (float)(now - Start);
        if (Fill <= 0 || gone < 0)
            return 0;
        if (gone < Fill)
            return gone / Fill;
        gone -= Fill + Full;
        return gone < 0 ? 1 : gone < Empty ? 1 - gone / Empty : 0;
    }
}
