using Velmor.Engine;

namespace Velmor.Model;

/// <summary>How the player signed in, remembered for the next run. Credentials live in protected storage.</summary>
public static partial class PlayerData
{
    public const string saveUserCode = "usercodeardemo";
    public const string saveUserJwt = "user_jwt";
    public const string saveUserJwtTime = "user_jwt_time";
    public const string SelectedServer = "SelectedServer";
    public const string saveUserId = "user_id";
    public const string saveUserUUID = "user_uuid";
    public const string saveProvider = "user_provider";
    public const string saveLoginRefused = "login_refused";

    /// <summary>What stands for "no code" with the server.</summary>
    public const string NoUserCode = "fusk";

    /// <summary>The code of the anonymous account.</summary>
    public static string GetUserCode() => ProtectedStorage.Get(saveUserCode) ?? NoUserCode;

    public static void SaveUserCode(string code) => ProtectedStorage.Set(saveUserCode, code);

    /// <summary>The session token of the last run.</summary>
    public static string GetOldJwt() => ProtectedStorage.Get(saveUserJwt) ?? "";

    public static void SaveUserJwt(string token) => ProtectedStorage.Set(saveUserJwt, token);

    /// <summary>When the token was stored.</summary>
    public static int GetJwtTime() => StoredSettings.GetInt(saveUserJwtTime);

    public static void SaveJwtTime(int seconds) => StoredSettings.Set(saveUserJwtTime, seconds);

    /// <summary>The chosen server region, -1 for none.</summary>
    public static int GetServerChoice() => StoredSettings.GetInt(SelectedServer, -1);

    public static void SaveServerChoice(int region) => StoredSettings.Set(SelectedServer, region);

    /// <summary>1 once the player has signed in with an account.</summary>
    public static int GetSignedIn() => StoredSettings.GetInt(Vars.prefHasSignedIn);

    public static void SaveSignedIn(int signedIn) => StoredSettings.Set(Vars.prefHasSignedIn, signedIn);

    public static int GetUserId() => StoredSettings.GetInt(saveUserId);

    public static void SaveUserId(int id) => StoredSettings.Set(saveUserId, id);

    public static string GetUserUUID() => StoredSettings.GetText(saveUserUUID);

    public static void SaveUserUUID(string uuid) => StoredSettings.Set(saveUserUUID, uuid);

    public static string GetProvider() => StoredSettings.GetText(saveProvider);

    public static void SaveProvider(string provider) => StoredSettings.Set(saveProvider, provider);

    /// <summary>1 after the sign-in with an account was declined or failed.</summary>
    public static int GetLoginRefused()
    {
        int refused = StoredSettings.GetInt(saveLoginRefused);
        Log.Info($"GetLoginRefused: {refused}");
        return refused;
    }

    public static void SaveLoginRefused(int refused)
    {
        Log.Info($"SaveLoginRefused: {refused}");
        StoredSettings.Set(saveLoginRefused, refused);
    }
}
