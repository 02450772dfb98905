namespace Velmor.Model;

public static partial class PlayerData
{
    /// <summary>A record of the server is being applied.</summary>
    public static bool IsSyncing { get; set; }

    /// <summary>A synchronisation is under way, from its request to the end of its application.</summary>
    public static bool bulkSyncing { get; private set; }

    /// <summary>The next synchronisation starts from an empty inventory.</summary>
    public static bool StartGame { get; set; }

    private static void ResetSynchronisation() => IsSyncing = bulkSyncing = StartGame = false;
}
