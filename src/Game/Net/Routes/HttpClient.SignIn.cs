namespace Zurazar;

/// <summary>Proofs of identity for the session token. Neither bodies nor answers reach a log.</summary>
public static partial class HttpClient
{
    public static Task<string?> LoginFirebase(string pCode, string pDeviceToken)
        => Post("login/firebase", new { code = pCode, device_token = pDeviceToken });

    /// <summary>With a session token, links the identity to that account; without one, signs in by it.</summary>
    public static Task<string?> LoginGoogle(string pCode, string pClientId, string pRedirectUrl, string pFirebaseJwt)
        => string.IsNullOrEmpty(pFirebaseJwt)
            ? Post("login/google", new { code = pCode, clientId = pClientId, redirectURL = pRedirectUrl })
            : Post("login/google", new { code = pCode, JWT = pFirebaseJwt });
}
