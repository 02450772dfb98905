using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>Whoever presses once more where a button stood a moment ago doesn't mean what the next scene has put there.</summary>
internal static partial class UiInput
{
    /// <summary>Nobody sees a new screen, reads it and presses something on it in less.</summary>
    private const double LookSeconds = 1;

    /// <summary>A hand that waits for a second press drifts a little.</summary>
    private const float Drift = 30;

    /// <summary>A scene's first frames can take long; only then is there something to see.</summary>
    private const int FramesUnseen = 3;

    private static (SKPoint Place, Scene? Scene) s_lastPress;
    private static Scene? s_scene;
    private static int s_framesUnseen;
    private static double s_seenAt;

    private static void WatchScene()
    {
        if (s_scene != SceneManager.Current)
            (s_scene, s_framesUnseen) = (SceneManager.Current, FramesUnseen);
        if (s_framesUnseen == 0)
            return;
        s_framesUnseen--;
        s_seenAt = Time.RealNow;
    }

    /// <summary>This press was meant for the scene before; else it is remembered for the next one.</summary>
    private static bool IsForFormerScene(SKPoint point)
    {
        var scene = SceneManager.Current;
        bool isNew = s_scene != scene || s_framesUnseen > 0 || Time.RealNow - s_seenAt < LookSeconds;
        if (isNew && s_lastPress.Scene is { } former && former != scene && SKPoint.Distance(point, s_lastPress.Place) <= Drift)
            return true;
        s_lastPress = (point, scene);
        return false;
    }

    private static void ForgetScenes()
    {
        s_lastPress = default;
        s_scene = null;
        s_framesUnseen = 0;
        s_seenAt = 0;
    }
}
