// The player's state, scenes and time are process-wide, as they are in the game.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
