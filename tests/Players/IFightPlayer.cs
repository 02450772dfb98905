namespace Velmor.Players;

/// <summary>Somebody who plays the left side of a battle.</summary>
public interface IFightPlayer
{
    /// <summary>Looks at the field and does something about it, or not. Called at every step of the battle.</summary>
    void Step();
}
