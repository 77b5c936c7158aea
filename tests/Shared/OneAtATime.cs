// The signal bus and the container's root exist once in a process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
