using System.Collections;
using System.Diagnostics;
using System.Globalization;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Reports;

namespace Velmor.Startup;

public partial class LoginFlow
{
    /// <summary>Where the loading bar stands when a part of the way begins; the scene takes what is left.</summary>
    private static class Step
    {
        public const float Server = 0.1f;
        public const float Identity = 0.2f;
        public const float Village = 0.3f;
        public const float Definitions = 0.4f;
        public const float Player = 0.55f;
        public const float Scene = 0.65f;
    }

    private async Task LoadGame()
    {
        Show(Step.Definitions);
        await Present(CollectMetaData());
        Show(Step.Player);
        double started = Time.RealNow;
        await Present(PlayerData.SyncEntitesWithServerData("LoginFlow"));
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"User Data load, parse and store in time: {Time.RealNow - started:F2}"));
        ReportBug.SendLogManual("USER", "");

        await Pictures.FirstSight();
        string? detour = FindDetour is { } find ? await find() : null;
        var next = SceneManager.LoadAsync(detour ?? (loadWorldMap ? "WorldMap" : "Base"));
        loadWorldMap = false;
        Run(ShowProgress(next));
        await next;
        await Time.RealDelay(0); // Until it has been drawn once.
        Log.Info(string.Create(CultureInfo.InvariantCulture,
            $"Login - {next.Name}, {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:F1} s after the start"));
    }

    private static IEnumerator ShowProgress(SceneLoad next)
    {
        while (true)
        {
            Show(Step.Scene + (1 - Step.Scene) * next.Progress);
            yield return null;
        }
    }

    /// <summary>Waits for a part of the loading, telling the player when it is late.</summary>
    private async Task Present(Task work)
    {
        await Answer(Done());

        async Task<string?> Done()
        {
            await work;
            return "";
        }
    }

    private static void Show(float share) => LoginSlider.SliderValue(share);
}
