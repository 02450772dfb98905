namespace Velmor.Model;

/// <summary>The signed-in player.</summary>
public static partial class PlayerData
{
    /// <summary>The player's village; 0 while none is known.</summary>
    public static int PlayerBaseID { get; set; }

    /// <summary>A record of the server is being applied.</summary>
    public static bool IsSyncing { get; set; }
}
