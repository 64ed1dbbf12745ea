// There is one game for each process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
