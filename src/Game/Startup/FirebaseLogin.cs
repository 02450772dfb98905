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

    public static FirebaseLogin? instance { get => field.IfExists(); private set; }

    /// <summary>The device's address for push messages; empty until there is one. Never written to a log.</summary>
    public static string firebaseToken { get; private set; } = "";

    public IPushMessages Messages { get; init; } = new LocalPushMessages();

    protected override void OnCreated() => instance = this;

    protected override void OnStarted()
    {
        Log.Info("FirebaseLogin START");
        ContinueWithActivation();
        UnifiedAnalyticsHelper.TrySendEvent(Vars.IsDevelopmentBuild ? "DEV EU VERSION" : "PUBLISH EU VERSION");
        firebaseToken = HttpClient.FirebaseTokenString = Messages.Token;
        // Messages outlive this scene, and so does whoever takes them.
        Messages.Received += TakeMessage;
        StoredSettings.Set(Vars.prefFirstIntro, 1);
    }

    public void ContinueWithActivation() => Vars.gameVariant = "A";

    internal static void TakeMessage(IReadOnlyDictionary<string, string> message)
    {
        // Only the names: the values may be nobody's business.
        Log.Info("Incomming message: " + string.Join(", ", message.Keys));
        InvitePanelLogic.Take(InvitePanelLogic.FillData(message));
    }
}
