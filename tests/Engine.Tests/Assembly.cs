// Scenes, time and settings are process-wide, as they are in the game.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
