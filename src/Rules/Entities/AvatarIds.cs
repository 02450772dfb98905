namespace Velmor.Rules.Entities;

/// <summary>Faces that a player can wear are the ids from the first to the last.</summary>
public static class AvatarIds
{
    /// <summary>Everybody's until he chooses another.</summary>
    public const int First = 3501;

    /// <summary>Up to here they are everybody's; the others have to be won.</summary>
    public const int LastFree = 3508;
    public const int Last = 3514;
}
