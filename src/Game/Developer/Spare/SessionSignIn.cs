using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Reports;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Startup;
using Zurazar;

namespace Velmor.Developer;

/// <summary>A way into the game in one piece, which remembers the last session instead of signing in each time.</summary>
internal static class SessionSignIn
{
    /// <summary>How long a stored session is trusted.</summary>
    private const int SessionSeconds = 80_000;

    public static async Task Run()
    {
        BuildInfo.SetText();
        ReportBug.SendLogManual("LOAD", "LoginNew.LoadStart");
        if (!await SignIn())
        {
            Notices.Show("Nobody could be signed in");
            return;
        }
        string? villages = await HttpClient.GetVillages();
        // Any other answer may hide the village there is.
        bool isNew = villages?.Contains("No villages found", StringComparison.Ordinal) == true;
        if (isNew ? !await Found() : villages.IsRefusal())
        {
            Notices.Show("There is no village");
            return;
        }
        if (!isNew)
            PlayerData.PlayerBaseID = GameJson.Read<BulkVillage[]>(villages!)[0].id;
        Vars.HasDefinitions = false;
        await LoginFlow.CollectMetaData();
        ReportBug.SendLogManual("LOAD", "LoginNew.LoadMetaData");
        await PlayerData.SyncEntitesWithServerData("LoginNew");
        LoginFlow.loggedIn = true;
        _ = SceneManager.LoadAsync("Base");
    }

    /// <summary>Links the account of another platform as well; a guest takes over the name used there.</summary>
    public static async Task LinkSecondPlatform()
    {
        if (await PlatformAccount.Current.Authenticate() is not { Code.Length: > 0 } proof
            || (await HttpClient.LoginApple(proof.Code, HttpClient.Session)).IsRefusal())
        {
            PlayerData.SaveLoginRefused(1);
            ReportSupport.SendBugMesage("The second platform refused to sign the player in");
            Notices.Show("The other platform refused");
            return;
        }
        if (proof.Name.Length > 0 && PlayerData.PlayerName.StartsWith("Guest", StringComparison.Ordinal))
            Log.Info(await HttpClient.UserUpdateName(proof.Name) ?? "no answer");
        Notices.Show("Linked");
    }

    /// <summary>Whether a session that was stored then can still be used.</summary>
    internal static bool IsFresh(string session, int storedAt, int now) => session.Length > 0 && now - storedAt < SessionSeconds;

    private static async Task<bool> SignIn()
    {
        if (PlayerData.GetSignedIn() == 1 && PlayerData.GetLoginRefused() != 1)
        {
            Log.Info("---Login with google");
            ReportBug.SendLogManual("LOAD", "LoginIntro.SignInGameGoogle");
            if (await PlatformAccount.Current.Authenticate() is { Code.Length: > 0 } proof
                && Take(await HttpClient.LoginGoogle(proof.Code, "", "", HttpClient.Session)))
                return true;
            UnifiedAnalyticsHelper.TrySendEvent("GoogleLoginFail");
            PlayerData.SaveLoginRefused(1);
        }
        int now = GameTime.GetEpochSeconds();
        if (PlayerData.GetUserCode() != PlayerData.NoUserCode && PlayerData.GetUserId() != 0 && IsFresh(PlayerData.GetOldJwt(), PlayerData.GetJwtTime(), now))
        {
            (HttpClient.Session, PlayerData.PlayerID) = (PlayerData.GetOldJwt(), PlayerData.GetUserId());
            return true;
        }
        // Without a code of its own, every installation would be the same player.
        return await IdentityService.Current.SignInAnonymously() is { } code && Take(await HttpClient.LoginAnonymous(code));
    }

    /// <summary>Remembers who signed in.</summary>
    private static bool Take(string? answer)
    {
        if (answer.IsRefusal() || GameJson.Read<SignInAnswer>(answer) is not { jwt.Length: > 0 } account)
            return false;
        HttpClient.Session = account.jwt;
        (PlayerData.PlayerID, PlayerData.PlayerName) = (account.id, account.username);
        PlayerData.SaveUserId(account.id);
        PlayerData.SaveUserUUID(account.uuid);
        PlayerData.SaveUserJwt(account.jwt);
        PlayerData.SaveJwtTime(GameTime.GetEpochSeconds());
        if (account.providers is [{ provider: var provider }, ..])
            PlayerData.SaveProvider(provider);
        UnifiedAnalyticsHelper.TrySendEvent("UserInfo_Beta_Android", new Dictionary<string, object>
        {
            ["Name"] = account.username,
            ["Device"] = Environment.OSVersion.Platform,
        });
        return true;
    }

    private static async Task<bool> Found()
    {
        if (PlayerData.PlayerName.Length == 0)
            PlayerData.PlayerName = PlayerNames.OfGuest(PlayerData.PlayerID);
        Log.Info(await HttpClient.UserUpdateName(PlayerData.PlayerName) ?? "no answer");
        string? village = await HttpClient.CreateVillage();
        if (village.IsRefusal() || GameJson.Read<BulkVillage>(village) is not { id: > 0 and var id })
            return false;
        PlayerData.PlayerBaseID = id;
        Log.Info($"SKILL: {await HttpClient.UserAddSkill(SkillTree.Root, 0)}");
        Log.Info(await HttpClient.CreateDefaultUnitSlots() ?? "no answer");
        Log.Info(await HttpClient.CreateUserShop() ?? "no answer");
        return true;
    }
}
