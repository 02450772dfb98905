namespace Velmor.Server.Storage;

/// <summary>What is wrong with the players' file.</summary>
public enum StorageTrouble
{
    /// <summary>What it holds is broken, so that only a copy helps.</summary>
    Damage,

    /// <summary>The disk is full.</summary>
    NoRoom,

    /// <summary>There is room for what players do, but not for a newer copy of it.</summary>
    NoCopy,

    /// <summary>Another server has it.</summary>
    InUse,

    /// <summary>It cannot be opened or written, for instance without the right to.</summary>
    NoAccess,

    /// <summary>A later version of the game has written it.</summary>
    Newer,
}
