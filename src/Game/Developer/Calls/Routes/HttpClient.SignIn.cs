namespace Zurazar;

/// <summary>Calls that only the developer screen makes.</summary>
public static partial class HttpClient
{
    public static Task<string?> LoginApple(string pCode, string pFirebaseJwt)
        => string.IsNullOrEmpty(pFirebaseJwt)
            ? Post("login/apple_jwt", new { code = pCode })
            : Post("login/apple_jwt", new { code = pCode, JWT = pFirebaseJwt });

    /// <summary>Signs in with the identity service's proof alone.</summary>
    public static Task<string?> FirebaseIdentity(string pCode) => Post("login/firebase/identity", new { code = pCode });

    public static Task<string?> LoginAnonymous(string pCode) => Post("login/anonymous", new { code = pCode });
}
