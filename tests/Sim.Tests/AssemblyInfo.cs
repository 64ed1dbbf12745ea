// There is one engine for each process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
