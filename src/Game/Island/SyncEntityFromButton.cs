using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Island;

/// <summary>A button that closes a reward: what it brought shows in both stores.</summary>
public sealed class SyncEntityFromButton : Component
{
    public void Sync() => SyncStores().LogFailure();

    private static async Task SyncStores()
    {
        await PlayerData.SyncEntitesWithServerData("reward colleck ok button");
        if (CameraClickOnObject.cameraClickOnObject is not { } island || !island.Exists())
            return;
        island.GetStorageData(EntityIds.Garrison);
        island.GetStorageData(EntityIds.MainStorage);
    }
}
