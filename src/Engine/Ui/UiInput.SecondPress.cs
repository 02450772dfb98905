using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>Whoever presses once more where a button stood a moment ago doesn't mean what another window or scene has put there.</summary>
internal static partial class UiInput
{
    /// <param name="Seconds">Nobody sees what is new, reads it and presses something on it in less.</param>
    /// <param name="Drift">How far a hand moves between the two presses.</param>
    /// <param name="FramesUnseen">First frames can take long; only after them is there something to see.</param>
    /// <param name="OnlyWorld">The interface may still be pressed.</param>
    private sealed record Change(double Seconds, float Drift, int FramesUnseen, bool OnlyWorld = false);

    // A window is there within a double click. A scene has the hand wait, and drift a little.
    private static readonly Change s_otherWindow = new(0.35, ClickSlop, 0), s_otherScene = new(1, 30, 3);

    // A button that stays takes any number of presses; one that has gone hands none down to what lay under it.
    private static readonly Change s_sameWindow = s_otherWindow with { OnlyWorld = true };

    private static SKPoint? s_lastPress;
    private static Change? s_change;
    private static Scene? s_scene;
    private static Widget? s_window;
    private static int s_framesUnseen;
    private static double s_seenAt;

    private static void Changed(Change change, SKPoint? place) =>
        (s_change, s_lastPress, s_framesUnseen, s_seenAt) = (change, place, change.FramesUnseen, Time.RealNow);

    private static void WatchScene()
    {
        if (s_scene != SceneManager.Current)
            Changed(s_otherScene, s_lastPress);
        s_scene = SceneManager.Current;
    }

    /// <summary>A window also comes and goes by itself, such as with an answer that took its time.</summary>
    private static void WatchWindow()
    {
        if (s_window == Modals.Top)
            return;
        s_window = Modals.Top;
        if (s_change != s_otherScene || !IsUnseen(s_otherScene))
            Changed(s_otherWindow, s_lastPress);
    }

    private static bool IsUnseen(Change change) => s_framesUnseen > 0 || Time.RealNow - s_seenAt < change.Seconds;

    private static void WatchChange()
    {
        WatchScene();
        WatchWindow();
        if (s_framesUnseen == 0)
            return;
        s_framesUnseen--;
        s_seenAt = Time.RealNow;
    }

    /// <summary>This press was meant for what was there before; else it is remembered for the next change.</summary>
    private static bool IsSecondPress(SKPoint point, bool isOnWorld)
    {
        WatchScene();
        if (s_change is { } change && (isOnWorld || !change.OnlyWorld) && IsUnseen(change)
            && s_lastPress is { } first && SKPoint.Distance(point, first) <= change.Drift)
            return true;
        (s_change, s_lastPress) = (null, point);
        return false;
    }

    private static void ForgetChanges() => (s_change, s_lastPress, s_scene, s_window) = (null, null, null, null);
}
