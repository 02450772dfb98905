/*
 * Binds each sign-in route to the shape of its body, while the sending itself is left to
 * BlockingCall.
 */
using System.Text.Json.Serialization;

namespace Zurazar;

// Sign-in for callers that cannot await. With a session token, an identity is linked to that account.

public sealed class LoginAnonymous() : BlockingCall<LoginAnonymous.Request>("login/anonymous")
{
    public sealed class Request
    {
        public string code { get; set; } = "";
    }
}

public sealed class LoginFirebase() : BlockingCall<LoginFirebase.Request>("login/firebase")
{
    public sealed class Request
    {
        public string code { get; set; } = "";
        public string device_token { get; set; } = "";
    }
}

public sealed class LoginApple() : BlockingCall<LinkingRequest>("login/apple_jwt");

public sealed class LoginFacebook() : BlockingCall<LinkingRequest>("login/facebook");

/// <summary>
/// Shared by the Apple and Facebook calls, so a changed property alters both bodies.
/// </summary>
public sealed class LinkingRequest
{
    public string code { get; set; } = "";

    /// <summary>
    /// Left out of the body when null, rather than written as a null.
    /// </summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? JWT { get; set; }
}
