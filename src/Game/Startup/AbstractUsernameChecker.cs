using Velmor.Rules.Village;

namespace Velmor.Startup;

/// <summary>Rules for players' names.</summary>
public abstract class AbstractUsernameChecker
{
    public const string Ok = "ok";

    /// <summary><see cref="Ok"/>, or the key of the text that says what is wrong.</summary>
    public abstract string Check(string username);
}

/// <summary>For names in any script: only their length counts.</summary>
public sealed class MiddleEasternUsernameChecker : AbstractUsernameChecker
{
    public override string Check(string username) => PlayerNames.Fits(username) ? Ok : "userNameLenghtError";
}
