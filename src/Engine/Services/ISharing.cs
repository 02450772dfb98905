namespace Velmor.Engine.Services;

/// <summary>Hands a text or a page to the world outside the game.</summary>
public interface ISharing
{
    /// <summary>True when the text now waits in the clipboard, which the player should be told.</summary>
    bool Share(string text);
}
