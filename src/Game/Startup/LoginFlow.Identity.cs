using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Net;
using Velmor.Reports;
using Velmor.Rules;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Startup;

public partial class LoginFlow
{
    private const int ShortestToken = 20;
    private const int MostAttempts = 5;
    private const double AttemptPause = 2;
    private const string NotificationTokenKey = "loginNotifToken";

    /// <summary>The player wanted to link an account, and the server did not take it. He is to hear of it on the island.</summary>
    public static bool WasLinkRefused { get; set; }

    /// <summary>Useless session tokens in a row, over reloads of the scene.</summary>
    private static int s_shortTokens;

    /// <summary>Proves who this is to the identity service and trades the proof for a session token.</summary>
    public async Task LoginWithFirebase()
    {
        string proof = await SignInAnonymously();
        if (resettingLogin)
        {
            ReportBug.SendLogManual("FIREBASE_SDK", "");
            throw new OperationCanceledException();
        }
        ReportBug.SendLogManual("FIREBASE_CODE", "");
        string answer = await Answer(HttpClient.LoginFirebase(proof, ""));
        if (!answer.IsJudged())
            throw new SignInFailure("txtServerStumbles");
        var account = ReadAccount(answer);
        ReportBug.SendLogManual("FIREBASE_DATA", "");
        if (account.jwt.Length < ShortestToken)
        {
            if (++s_shortTokens % MostAttempts == 0)
                throw new SignInFailure("start_refused");
            ReloadScene();
            throw new OperationCanceledException();
        }
        s_shortTokens = 0;
        mainJwt = account.jwt;
        // Whoever has linked an account comes here as the guest he was before; who plays shows only after that.
        if (account.id != PlayerData.PlayerID)
            PlayerData.PlayerBaseID = 0;
        PlayerData.FriendId = account.friend_id;
        PlayerData.PlayerID = account.id;
        PlayerData.PlayerName = account.username;
    }

    /// <summary>Signs in with the platform's account as well. Whatever keeps that from working, the game goes on without it.</summary>
    public async Task LoginWithGooglePlay()
    {
        bool isLinked = await SignInWithPlatform();
        if (!isLinked)
            UnifiedAnalyticsHelper.TrySendEvent("Google Login Fail");
        // A first link that failed is offered again; an older one is only out of reach for now.
        if (!isLinked && StoredSettings.GetInt(Vars.doConnectOtherAccount) == 1)
        {
            PlayerData.SaveSignedIn(0);
            WasLinkRefused = true;
        }
        StoredSettings.Set(Vars.doConnectOtherAccount, 0);
    }

    private async Task<bool> SignInWithPlatform()
    {
        if (await PlatformAccount.Current.Authenticate() is not { Code.Length: > 0 } proof)
        {
            Log.Error("Failed to Authenticate google player");
            return false;
        }
        try
        {
            var account = ReadAccount(await Answer(HttpClient.LoginGoogle(proof.Code, "", "", mainJwt)));
            if (account.jwt.Length < ShortestToken)
                return false;
            mainJwt = account.jwt;
            if (account.id != PlayerData.PlayerID)
            {
                PlayerData.PlayerBaseID = 0;
                // What this device remembers is of the guest who has played here, not of the island that now comes back.
                if (StoredSettings.GetInt(Vars.doConnectOtherAccount) == 1)
                    ForgetVillageSettings();
            }
            (PlayerData.PlayerID, PlayerData.FriendId, PlayerData.PlayerName) = (account.id, account.friend_id, account.username);
        }
        catch (JsonException error)
        {
            Log.Error(error, "linking the platform's account");
            return false;
        }
        return true;
    }

    private async Task<string> SignInAnonymously()
    {
        for (int attempt = 0; attempt < MostAttempts; attempt++)
        {
            if (await IdentityService.Current.SignInAnonymously() is { Length: > 0 } proof)
                return proof;
            await Time.RealDelay(AttemptPause);
            if (!this.Exists())
                throw new OperationCanceledException();
        }
        ReportBug.SendLogManual("FIREBASE_ANONYM", "");
        throw new SignInFailure("start_noIdentity");
    }

    private async Task RegisterPushToken()
    {
        string token = FirebaseLogin.firebaseToken;
        if (token.Length == 0 || token == ProtectedStorage.Get(NotificationTokenKey))
            return;
        if (!(await Answer(HttpClient.AddNotificationToken(token))).IsRefusal())
            ProtectedStorage.Set(NotificationTokenKey, token);
    }

    private static SignInAnswer ReadAccount(string answer) => answer.IsRefusal() ? new SignInAnswer() : GameJson.Read<SignInAnswer>(answer);
}
