// The game has one world, one player and one clock, and nearly every test uses them.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
