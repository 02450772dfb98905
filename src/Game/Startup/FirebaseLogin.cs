using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Services;
using Velmor.Model;
using Zurazar;

namespace Velmor.Startup;

/// <summary>In the boot scene: makes this device reachable for push messages and settles the game's variant.</summary>
public sealed class FirebaseLogin : Component
{
    static FirebaseLogin() => GameLoop.OnReset(() => firebaseToken = "");

    public static FirebaseLogin? instance { get; private set; }

    /// <summary>The device's address for push messages; empty until there is one. Never written to a log.</summary>
    public static string firebaseToken { get; private set; } = "";

    public IPushMessages Messages { get; init; } = new LocalPushMessages();

    protected override void OnCreated() => instance = this;

    protected override void OnStarted()
    {
        Log.Info("FirebaseLogin START");
        ContinueWithActivation();
        firebaseToken = HttpClient.FirebaseTokenString = Messages.Token;
        StoredSettings.Set(Vars.prefFirstIntro, 1);
    }

    public void ContinueWithActivation() => Vars.gameVariant = "A";
}
