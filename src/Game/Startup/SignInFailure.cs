namespace Velmor.Startup;

/// <summary>The way into the game ends here until the player tries again.</summary>
/// <param name="textKey">What the player is told.</param>
internal sealed class SignInFailure(string textKey, Exception? cause = null) : Exception(textKey, cause)
{
    public string TextKey => Message;
}
