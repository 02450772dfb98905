namespace Velmor.Engine.Scenes;

/// <summary>What a routine can yield besides null (next frame), another routine, a task or a scene load.</summary>
public abstract class Wait
{
    /// <summary>Resumes after this frame's late steps.</summary>
    public static Wait EndOfFrame { get; } = new FrameEnd();

    internal virtual bool AtEndOfFrame => false;

    /// <summary>Asked once a frame; derive for a wait of one's own.</summary>
    public abstract bool IsOver();

    /// <summary>Game time: stands still while the time scale is 0.</summary>
    public static Wait Seconds(double seconds)
    {
        var until = Time.Now + seconds;
        return new Condition(() => Time.Now >= until);
    }

    public static Wait RealSeconds(double seconds)
    {
        var until = Time.RealNow + seconds;
        return new Condition(() => Time.RealNow >= until);
    }

    public static Wait Until(Func<bool> condition) => new Condition(condition);

    public static Wait While(Func<bool> condition) => new Condition(() => !condition());

    private sealed class Condition(Func<bool> isOver) : Wait
    {
        public override bool IsOver() => isOver();
    }

    private sealed class FrameEnd : Wait
    {
        internal override bool AtEndOfFrame => true;

        public override bool IsOver() => true;
    }
}
