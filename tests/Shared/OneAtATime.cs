// The signal bus and the root container exist only once in a process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
