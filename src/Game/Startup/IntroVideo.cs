using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Net;
using Velmor.Reports;

namespace Velmor.Startup;

/// <summary>The intro's time: it ends by itself or when the player has seen enough, and lets the boot go on.</summary>
public sealed class IntroVideo : Component
{
    internal const string WatchedKey = "WatchedVideo";

    private const double Length = 9;

    private bool _ending;

    static IntroVideo() => GameLoop.OnReset(() => videoDone = false);

    /// <summary>The intro has ended in this run.</summary>
    public static bool videoDone { get; private set; }

    /// <summary>Goes with the intro; all else stays for the sign-in.</summary>
    public required Widget SkipControl { get; init; }

    public void SkipVideo()
    {
        if (_ending)
            return;
        _ending = true;
        SkipControl.FadeTo(0, 0.2f); // While the boot goes on.
        End();
    }

    protected override void OnShown() => WorldInput.Received += SkipByKey;

    protected override void OnHidden() => WorldInput.Received -= SkipByKey;

    protected override void OnStarted() => Run(Play());

    private void SkipByKey(InputEvent input)
    {
        if (input.Kind == InputKind.KeyDown)
            SkipVideo();
    }

    private System.Collections.IEnumerator Play()
    {
        yield return Wait.RealSeconds(Length);
        Log.Info("Video Is Over");
        SkipVideo();
    }

    private static void End()
    {
        StoredSettings.Set(WatchedKey, 1);
        ServerChoice.readyToContinue = videoDone = true;
        ReportBug.SendLogManual("LOAD", "IntroVideo.End");
    }
}
