namespace Velmor.Model;

/// <summary>Against whom a fight in the arena goes.</summary>
public enum ArenaType
{
    None = 0,

    /// <summary>Other players.</summary>
    Standard = 1,

    /// <summary>The computer.</summary>
    EasyBots = 2,
    FbFight = 3,
    LobbyFight = 4,

    /// <summary>A general.</summary>
    NPCFight = 5,
}
