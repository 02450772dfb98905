using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Zurazar;

namespace Velmor.Startup;

/// <summary>Counts the time played, over all runs, and looks after the connection when the player comes back to the window.</summary>
public sealed class PlayerInGameTime : Component
{
    internal const string Key = "gameTime";

    private bool _firstOpen = true;

    static PlayerInGameTime() => GameLoop.OnReset(() => Timer = 0);

    /// <summary>Seconds in the foreground, without pauses.</summary>
    public static float Timer { get; private set; }

    public static bool inFocus => GameLoop.IsFocused;

    protected override void OnStarted() => Timer = StoredSettings.GetInt(Key);

    protected override void OnFrame()
    {
        if (!inFocus)
            return;
        Timer += Time.Delta;
        StoredSettings.Count(Key, (int)Timer);
    }

    protected override void OnFocus(bool focused)
    {
        if (focused && !_firstOpen && !PlayerData.IsSyncing)
        {
            StopRoutine(nameof(TestConnectionCallC));
            Run(nameof(TestConnectionCallC), TestConnectionCallC());
        }
        _firstOpen = false;
    }

    /// <summary>A connection lost in the background shows by this call; the answer itself says nothing. A fight or a journey is not disturbed.</summary>
    private static IEnumerator TestConnectionCallC()
    {
        yield return Wait.RealSeconds(0.5);
        if (SceneManager.Current?.Name == "Base" && LoadBulkUserDataNew.bulkData is not null)
            HttpClient.GetServerStatus().LogFailure();
    }
}
