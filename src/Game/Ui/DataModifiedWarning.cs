using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>Tells the player that the village was reset, or that this client is too old for the server.</summary>
public class DataModifiedWarning : Component
{
    public static DataModifiedWarning? instance { get => field.IfExists(); private set; }

    /// <summary>Shows <see cref="WarningObj"/> while set.</summary>
    public static bool EnableMe { get; set; }

    static DataModifiedWarning() => GameLoop.OnReset(() => EnableMe = false);

    private bool _hasTold;

    public Node? WarningObj { get; set; }
    public Node? versionPanel { get; set; }

    public RichLabel? WarningDesc { get; set; }

    protected override void OnCreated() => instance = this;

    protected override void OnStarted()
    {
        if (WarningObj is null)
            Log.Info("DataModifiedWarning object not set");
    }

    protected override void OnFrame()
    {
        if (WarningObj.Exists())
            WarningObj.Active = EnableMe;
        if (!Vars.wrongVersion)
            return;
        // Each new scene sets time going again.
        Time.Scale = 0;
        // The answer that told so may have come before there was a panel.
        if (_hasTold)
            return;
        _hasTold = true;
        WrongVersion();
    }

    /// <summary>Asks for an update. Safe from any thread.</summary>
    public void WrongVersion() => MainThread.Post(() =>
    {
        if (!this.Exists())
            return;
        Log.Info($"Local version ({Vars.currentGameVersion}) different from server version ({Vars.ResponseVersionString})");
        if (WarningDesc.Exists())
        {
            WarningDesc.Text =
                $"{Vars.read_lok("txtUpdateAvailable_01")}<color=red>{Vars.currentGameVersion}</color>\n\r" +
                $"{Vars.read_lok("txtUpdateAvailable_02")}<color=green>{Vars.requieredVersion}</color>\n\r" +
                Vars.read_lok("txtUpdateAvailable_desc");
        }
        if (versionPanel.Exists())
            versionPanel.Active = true;
    });
}
